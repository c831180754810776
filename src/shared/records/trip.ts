// Business trips and other matters: one kind of application, a trip being the matter that has trips.
import type { MatterState, MatterType, TripDirection, TripMethod } from '../codes/trips'
import type { Application } from './approval'

export interface Trip {
  tripId: string
  userId: string
  /** `noMatter` until the trip belongs to an application */
  matterNo: string
  tripDir: TripDirection
  tripMethod: TripMethod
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

/** A trip on its way through a form: what isn't chosen yet is missing, and so is the number of a new one. */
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
  matterAmount: number
  /** absent without a loan */
  loanTotal?: number
  planRepayDate: string
  temTemTravelTogether?: TripCompanion[]
  temTravelTrip?: Trip[]
  accounting?: MatterAccounting[]
  acntDeptName: string
}
