import { CabinFilter, CabinType } from '../../shared/codes/flights'
import type { Flight } from '../../shared/records/flight'

const filterClasses: Record<CabinType, CabinFilter> = {
  [CabinType.economy]: CabinFilter.economy,
  [CabinType.first]: CabinFilter.first,
  [CabinType.business]: CabinFilter.business,
}

/** The classes of a flight's cabins, as the filter of a list asks for them. */
export const seatItemsOf = (cabins: { cabinType: CabinType }[]): Flight['seatItems'] =>
  Array.from(new Set(cabins.map(({ cabinType }) => filterClasses[cabinType])), (param2) => ({ param2 }))
