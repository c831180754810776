// Trip applications and other matters. The server treats both alike: a trip application is a matter with journeys.
import type { MatterState, MatterType, TripDirection, TripMethod } from '../codes/trips'
import type { Application } from './approval'

/** One journey of a business trip: the way there, the way back, or one in between. */
export interface Trip {
  tripId: string
  userId: string
  /** number of the trip application, or `noMatter` before it is submitted */
  matterNo: string
  tripDir: TripDirection
  tripMethod: TripMethod
  /** day of the journey */
  startTime: string
  endTime: string
  /** area codes with their names */
  startCity: string
  startCityName: string
  destCity: string
  destCityName: string
  hotelCity: string
  hotelCityName: string
}

/** A journey in a form. What the user hasn't filled in is missing, and so is `tripId` until the journey is saved. */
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
  /** estimated cost */
  matterAmount: number
  /** missing if the trip has no loan */
  loanTotal?: number
  planRepayDate: string
  temTemTravelTogether?: TripCompanion[]
  temTravelTrip?: Trip[]
  accounting?: MatterAccounting[]
  acntDeptName: string
}
