// What crosses between pages for business trips and other matters.
import type { ApplicationTab, Role } from '../codes/approvals'
import type { TripTab } from '../codes/trips'
import type { CityRecord, OrderCountRecord } from '../records/shared'
import type { Matter, TripDraft } from '../records/trip'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** The end of a journey whose city is picked: where it starts, or where it leads. */
export type CityEnd = 's' | 'e'

/** Records under their storage key. */
export interface TripStorage {
  /** the application that is submitted anew */
  edittravel: Matter
  /** the trips that the editor opens with */
  tripList: TripDraft[]
}

/** Messages by their channel. */
export interface TripChannels {
  /** the saved trips; without an index they replace the whole list, and none when nobody knows what was saved */
  addtrip: { result: TripDraft[]; index: string }
  /** the city that was picked for a trip */
  travelcity: CityRecord & { index: string; type: CityEnd | '' }
  /** a trip application was submitted anew or withdrawn: lists load again, and the page of `no` closes */
  deletetravel: { result: 'deletetravel'; no?: string }
  travelcount: OrderCountRecord
}

/** What each page is opened with. */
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
