import { CabinFilter, CabinType } from '../../codes/flights'
import type { Flight } from '../../records/flight'

const filterClasses: Record<CabinType, CabinFilter> = {
  [CabinType.economy]: CabinFilter.economy,
  [CabinType.first]: CabinFilter.first,
  [CabinType.business]: CabinFilter.business,
}

/**
 * Returns the cabin classes of a flight for the filter of the flight list, each class once: `[{ param2: '3' }]` for a
 * flight with only economy cabins.
 */
export const seatItemsOf = (cabins: { cabinType: CabinType }[]): Flight['seatItems'] =>
  Array.from(new Set(cabins.map(({ cabinType }) => filterClasses[cabinType])), (param2) => ({ param2 }))
