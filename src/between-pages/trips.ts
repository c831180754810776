// Storage keys, channels and page parameters for business trips and other matters.
import type { ApplicationTab, Role } from '#domain/codes/approvals'
import type { TripTab } from '#domain/codes/trips'
import type { CityRecord } from '#domain/records/shared'
import type { Matter, TripDraft } from '#domain/records/trip'
import type { ApplicationParams, BadgeCountRecord, FirstTab, FormParams, ParamValue } from './page-params'

/** Whether a city is chosen as the start ("s") or as the destination ("e") of a journey. */
export type CityEnd = 's' | 'e'

export interface TripStorage {
  /** the rejected trip application that the user resubmits: the trip form opens with its data */
  edittravel: Matter
  /** the journeys that the page `add-trip` edits */
  tripList: TripDraft[]
}

export interface TripChannels {
  /**
   * The journeys from the page `add-trip`: all journeys if `index` is "", otherwise only the journey at `index`.
   * `result` is `[]` if the server hasn't confirmed that the journeys were saved.
   */
  addtrip: { result: TripDraft[]; index: string }
  /** the city that was chosen as the start or the destination (`type`) of the journey at `index` */
  travelcity: CityRecord & { index: string; type: CityEnd | '' }
  /**
   * A trip application was withdrawn or resubmitted. If `no` is set, the page of the application with this number
   * closes.
   */
  deletetravel: { result: 'deletetravel'; no?: string }
  travelcount: BadgeCountRecord
}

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
