// The amount that a person may spend on meals, and the coming journeys of the workbench.
import type { JourneyKind, Movement, QuotaState } from '../codes/quotas'

export interface QuotaRequest {
  applyNo: string
  applyUser?: { userId: string; realName: string }
  applyQuota: number
  applyTime: string
  /** empty for a lasting change */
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

/** A journey or stay ahead. */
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
