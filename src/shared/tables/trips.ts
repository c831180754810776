// Storage keys, channels and page parameters for business trips and other matters.
import type { ApplicationTab, Role } from '../codes/approvals'
import type { TripTab } from '../codes/trips'
import type { CityRecord, OrderCountRecord } from '../records/shared'
import type { Matter, TripDraft } from '../records/trip'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** The end of a journey for which a city is chosen: "s" for the start, "e" for the destination. */
export type CityEnd = 's' | 'e'

/** Stored records, by their storage key. */
export interface TripStorage {
  /** the rejected application that the trip form resubmits */
  edittravel: Matter
  /** the journeys with which their editor opens */
  tripList: TripDraft[]
}

/** Messages, by their channel. */
export interface TripChannels {
  /**
   * The journeys that their editor has saved: the one at `index`, or all journeys if `index` is "". If `result` is
   * empty, the journeys may not have been saved.
   */
  addtrip: { result: TripDraft[]; index: string }
  /** the city that was chosen for a journey */
  travelcity: CityRecord & { index: string; type: CityEnd | '' }
  /** A trip was withdrawn, or the rejected trip `no` was resubmitted. Lists reload, and the page of `no` closes. */
  deletetravel: { result: 'deletetravel'; no?: string }
  travelcount: OrderCountRecord
}

/** The parameters of each page. */
export interface TripPages {
  'components/travel/add-travel': Record<never, never>
  'components/travel/add-trip': { from?: 'add'; tripId?: ParamValue; index?: ParamValue }
  'components/travel/change-ticket': Record<never, never>
  'components/travel/travel-apply': FormParams
  'components/travel/travel-detail': ApplicationParams
  'components/travel/travel-main': { count?: ParamValue }
  'components/travel/travel-search': { status: TripTab; index: 0 | 1 | 2 | 3 }
  'components/matter/matter-apply': Record<never, never>
  'components/matter/matter-detail': { no: ParamValue; role?: Role }
  'components/matter/matter-list': { status: ApplicationTab }
  'components/matter/matter-main': { selected?: FirstTab<'matters'> }
}
