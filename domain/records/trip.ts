// Applications for business trips and for other matters, such as purchases. Both are a `Matter`.
import type { MatterState, MatterType, TripDirection, TripMethod } from '../codes/trips'
import type { Application } from './approval'

/** A journey, which is one leg of a business trip: the way there, the way back, or one in between. */
export interface Trip {
  tripId: string
  userId: string
  /** number of the trip application, "0" (`unsubmittedMatterNo`) until the application is submitted */
  matterNo: string
  tripDir: TripDirection
  tripMethod: TripMethod
  /** day of departure */
  startTime: string
  /** unused, always "" */
  endTime: string
  /** the city of departure, by its administrative code (行政区划代码), such as 110100 */
  startCity: string
  startCityName: string
  /** the administrative code of the destination */
  destCity: string
  destCityName: string
  /** the administrative code of the hotel's city */
  hotelCity: string
  hotelCityName: string
}

/**
 * A journey in the trip form. Fields that the user hasn't filled in may be missing, and `tripId` is missing until the
 * journey is saved.
 */
export type TripDraft = Partial<Trip> & Pick<Trip, 'tripDir'>

interface TripCompanion {
  userId: string
  userName: string
  orgMsg: string
}

interface MatterAccounting {
  accountingType: string
  accountingTypeName: string
  accountingCode: string
  accountingCodeName: string
}

export interface Matter extends Application {
  matterNo: string
  matterType: MatterType
  matterStatus: MatterState
  purpose: string
  /** for business trips the amount of the loan, 0 without a loan; for other matters the estimated cost */
  matterAmount: number
  /** amount of the loan for the trip, missing without a loan */
  loanTotal?: number
  planRepayDate: string
  temTemTravelTogether?: TripCompanion[]
  temTravelTrip?: Trip[]
  accounting?: MatterAccounting[]
  acntDeptName: string
}
