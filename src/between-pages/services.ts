// Storage keys, channels and page parameters of the pages for meals, insurance and taxis.
import type { Merchant } from '#domain/records/meal'
import type { ProductText } from './codes'
import type { ParamValue } from './page-params'

export interface ServiceStorage {
  /** the merchant whose payment code the user has scanned */
  merchantInfo: ScannedMerchant
  payResult: PaymentResult
}

export interface ServiceChannels {
  /** closes the page `accident`; no page sends this message */
  acci: ''
}

export interface ServicePages {
  'components/meal/main': Record<never, never>
  'components/meal/pay': { from?: ParamValue }
  'components/meal/pay-done': Record<never, never>
  'components/meal/order-detail': { no: ParamValue }
  /** `type` can be any text: the page sends it back together with the chosen city. */
  'components/meal/meal-city': { type?: ParamValue }
  'components/meal/meal-map': { area: ParamValue; lat: ParamValue; lon: ParamValue }

  'components/insurance/accident': { type?: ParamValue }
  'components/insurance/acci-info': { state?: ProductText }
  'components/insurance/ins-detail': { no: ParamValue }
  'components/insurance/danger-guide': Record<never, never>
  'components/insurance/liability-guide': Record<never, never>
  'components/insurance/order-guide': Record<never, never>

  'components/insurance/acci-duty': Record<never, never>
  'components/insurance/acci-guide': Record<never, never>
  'components/insurance/comb': Record<never, never>
  'components/insurance/comb-duty': Record<never, never>
  'components/insurance/comb-guide': Record<never, never>
  'components/insurance/comb-info': Record<never, never>
  'components/insurance/delay': Record<never, never>
  'components/insurance/delay-duty': Record<never, never>
  'components/insurance/delay-guide': Record<never, never>
  'components/insurance/delay-info': Record<never, never>

  'components/taxi/taxi-web-app': Record<never, never>
}

/** A merchant with the text of the QR code by which it was found. */
export type ScannedMerchant = Merchant & { qrCode: string }

export interface PaymentResult {
  /** the amount that was paid: "8.50" */
  money: string
  orderNo: string
  orderTime: string
  orderStatus: string
  orderType: string
  /** the shop's name */
  orderAccept: string
}
