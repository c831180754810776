// Meal quotas, and the upcoming flights and hotel stays on the workbench.
import type { JourneyKind, Movement, QuotaState } from '../codes/quotas'

export interface QuotaRequest {
  applyNo: string
  applyUser?: { userId: string; realName: string }
  applyQuota: number
  applyTime: string
  /** last day of the requested quota, "" if the quota is permanent */
  quotaEndDate: string
  remark: string
  state: QuotaState
}

export interface QuotaMovement {
  orderSummary: string
  detailAmount: number
  detailDir: Movement
  detailTime: string
}

/** An upcoming flight or hotel stay. */
export type JourneyCard =
  | {
      recordType: typeof JourneyKind.flight
      flightNo: string
      depTime: string
      oriCity: string
      dstCity: string
      /** the day of the flight */
      recordTime: string
      flightOrderNo: string
    }
  | {
      recordType: typeof JourneyKind.hotel
      hotelName: string
      roomTypeName: string
      startDay: string
      endDay: string
      affiliateConfirmationId: string
    }
