// API operations for serial numbers, and for applications for trips and other matters (事项申请).
import type { ApplicationTab, Attitude } from '../codes/approvals'
import type { MatterType, TripLoan, TripTab } from '../codes/trips'
import type { Paged } from '../records/response'
import type { ColleagueRecord } from '../records/shared'
import type { Matter, TripDraft } from '../records/trip'
import { operation } from './operation'

export const trips = {
  /** reserves and returns the serial number for a new application or flight order */
  serialnoGet: operation<undefined, string>('/kvt-tem/tem/serialno/get'),
  travelAddTrip: operation<
    TripDraft[],
    /** the ids of the journeys, in the order of the request */
    { tripId?: string[] }
  >('/kvt-tem/tem/trip/add'),
  travelTripUpdate: operation<TripDraft>('/kvt-tem/tem/trip/update'),
  travelAddBusiness: operation<{
    matterType: MatterType
    matterNo: string
    purpose: string
    applyDesc: string
    /** number of the rejected application that is resubmitted, "" for a new application */
    origApplyNo: string
    hasLoan: TripLoan
    /** amount of the loan as a text with two decimals, "" without a loan */
    loan: string
    planRepayDate: string
    travelTogethers: ColleagueRecord[]
    temTravelTrips: Pick<TripDraft, 'tripId'>[]
    acntUnitId: string
    acntDeptId: string
    /** the value chosen for each accounting type, such as the project "PJ01"; "" if none is chosen */
    accountingCode: string[]
    lastTravelData: Record<string, never>
  }>('/kvt-tem/tem/business_trip/add'),
  travelList: operation<{ page: number; pageSize: number; status: TripTab }, Paged<Matter>>(
    '/kvt-tem/tem/business_trip/get_travel_list',
  ),
  travelDetail: operation<{ matterNo: string }, Matter>('/kvt-tem/tem/business_trip/query_detail'),
  travelWithDraw: operation<{ matterNo: string }>('/kvt-tem/tem/business_trip/withdraw'),
  travelCount: operation<undefined, { count: number }>('/kvt-tem/tem/matter/querycount'),
  matterAdd:
    operation<Pick<Matter, 'matterNo' | 'matterType' | 'matterAmount' | 'applyDesc'>>(
      '/kvt-tem/tem/matter/add',
    ),
  matterQuery: operation<{ page: number; limit: number; state: ApplicationTab }, Paged<Matter>>(
    '/kvt-tem/tem/matter/my',
  ),
  matterGet: operation<{ matterNo: string }, Matter>('/kvt-tem/tem/matter/get'),
  matterApproval: operation<{ applyNo: string; attitude: Attitude; attitudeDesc: string }>(
    '/kvt-tem/tem/matter/approve',
  ),
  matterWithdraw: operation<{ matterNo: string }>('/kvt-tem/tem/matter/withdraw'),

  // The API also has the operations below. No page calls them.
  travelApproval: operation<undefined>('/kvt-tem/tem/business_trip/business_application_approval'),
  travelQuery: operation<undefined>('/kvt-tem/tem/business_trip/query_travel_trip'),
}
