import { CabinFilter, CabinType } from '../../shared/codes/flights'
import type { Flight } from '../../shared/records/flight'

const filterClasses: Record<CabinType, CabinFilter> = {
  [CabinType.economy]: CabinFilter.economy,
  [CabinType.first]: CabinFilter.first,
  [CabinType.business]: CabinFilter.business,
}

/**
 * Returns the field `seatItems` of a flight, by which the user can filter the flight list. It has each cabin class of
 * the flight once: `[{ param2: '3' }]` if there are only economy cabins.
 */
export const seatItemsOf = (cabins: { cabinType: CabinType }[]): Flight['seatItems'] =>
  Array.from(new Set(cabins.map(({ cabinType }) => filterClasses[cabinType])), (param2) => ({ param2 }))
