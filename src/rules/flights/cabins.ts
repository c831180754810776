import { CabinFilter, CabinType } from '../../shared/codes/flights'
import type { Flight } from '../../shared/records/flight'

const filterClasses: Record<CabinType, CabinFilter> = {
  [CabinType.economy]: CabinFilter.economy,
  [CabinType.first]: CabinFilter.first,
  [CabinType.business]: CabinFilter.business,
}

/**
 * Returns the field `seatItems` of a flight, by which the flight list is filtered. The field contains each cabin class
 * of the flight once, as a code of `CabinFilter`: `[{ param2: '3' }]` if there are only economy cabins.
 */
export const seatItemsOf = (cabins: { cabinType: CabinType }[]): Flight['seatItems'] =>
  Array.from(new Set(cabins.map(({ cabinType }) => filterClasses[cabinType])), (param2) => ({ param2 }))
