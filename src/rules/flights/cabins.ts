import { CabinFilter, CabinType } from '../../shared/codes/flights'
import type { Flight } from '../../shared/records/flight'

const filterClasses: Record<CabinType, CabinFilter> = {
  [CabinType.economy]: CabinFilter.economy,
  [CabinType.first]: CabinFilter.first,
  [CabinType.business]: CabinFilter.business,
}

/**
 * Returns a flight's cabin classes in the format of `Flight.seatItems`, each class once: `[{ param2: '3' }]` if there
 * are only economy cabins. The flight list uses them when the user filters it by class.
 */
export const seatItemsOf = (cabins: { cabinType: CabinType }[]): Flight['seatItems'] =>
  Array.from(new Set(cabins.map(({ cabinType }) => filterClasses[cabinType])), (param2) => ({ param2 }))
