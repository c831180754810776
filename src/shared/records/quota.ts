// The amount that a person may spend on meals, and the coming journeys of the workbench.
import type { Paged } from './response'

export interface QuotaRequest {
  applyNo: string
  applyUser: { userId: string; realName: string }
  applyQuota: number
  applyTime: string
  /** empty for a lasting change */
  quotaEndDate: string
  remark: string
  /** "1" to be approved, "2" passed, "3" rejected */
  state: '1' | '2' | '3'
}

export interface QuotaMovement {
  orderSummary: string
  detailAmount: number
  /** "D" spent, "A" received */
  detailDir: 'D' | 'A'
  detailTime: string
}

/** A journey or stay ahead. */
export type JourneyCard =
  | {
      recordType: '5'
      flightNo: string
      depTime: string
      oriCity: string
      dstCity: string
      /** the day of the flight */
      recordTime: string
      flightOrderNo: string
    }
  | {
      recordType: '6'
      hotelName: string
      roomTypeName: string
      startDay: string
      endDay: string
      affiliateConfirmationId: string
    }

export interface QuotaAnswers {
  quotaApproval: QuotaRequest
  quotaApplyQuery: { userId: string; userName: string }[]
  quotaQuery: Paged<QuotaMovement>
  busineeRecordMy: Paged<JourneyCard>
}
