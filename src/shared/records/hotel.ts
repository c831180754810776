// Hotels, their rooms with prices and rules, and hotel orders. Odd spellings are the supplier's own.
import type { OrderAccounting, OrderCounts } from './flight'
import type { Paged } from './response'

export interface HotelSummary {
  hotelId: string
  hotelName: string
  thumbNailUrl: string
  /** the cheapest average night of the stay; 0 when there is no room */
  lowRate: number
  /** "1" to "5", empty without one */
  starRate: string
  /** the supplier's own class, for hotels without stars */
  elongRecommend: string
  /** "4.8分" or nothing */
  review: { score: string }
  /** metres from the asked position, "0" without one */
  distance: string
  businessZoneName: string
}

export interface NightlyRate {
  date: string
  /** the price of one room */
  member: number
  breakfastCount: 0 | 1 | 2
}

export interface RatePlan {
  ratePlanId: string
  ratePlanName: string
  roomTypeId: string
  hotelCode: string
  customerType: string
  currencyCode: string
  paymentType: 'SelfPay' | 'Prepay'
  averageRate: number
  /** the whole stay of one room */
  totalRate: number
  nightlyRates: NightlyRate[]
  /** rooms left; 0 means plenty */
  currentAlloment: number
  /** one id or nothing */
  guaranteeRuleIds: string
  prepayRuleIds: string
}

export interface HotelRoom {
  roomId: string
  roomTypeId: string
  name: string
  imageUrl: string
  area: number
  bedType: string
  hasWindow: boolean
  /** "0" none, "1" free and "2" paid cable, "3" free and "4" paid WLAN */
  broadnet: string
  floor: string
  capcity: number
  hasTV: boolean
  hasBlower: boolean
  hasSafeBox: boolean
  hasFridge: boolean
  hasBottleWater: boolean
  hasMicrowave: boolean
  hasBathtub: boolean
  ratePlans: RatePlan[]
}

/** What the guest guarantees, and until when he may change his mind. */
export interface GuaranteeRule {
  guranteeRuleId: string
  description: string
  changeRule: 'NoChange' | 'NeedSomeDay' | 'NeedCheckinTime' | 'NeedCheckin24hour'
  guaranteeType: 'FirstNightCost' | 'FullNightCost'
  /** a guarantee is needed for arrivals from `startTime` to `endTime`, which may lie on the next day */
  isTimeGuarantee: boolean
  startTime: string
  endTime: string
  isTomorrow: boolean
  /** a guarantee is needed from this number of rooms on */
  isAmountGuarantee: boolean
  amount: number
  day: string
  time: string
  hour: number
}

export interface PrepayRule {
  prepayRuleId: string
  description: string
  changeRule: 'PrepayNoChange' | 'PrepayNeedSomeDay' | 'PrepayNeedOneTime'
  hour: number
  deductFeesBefore: number
  deductFeesAfter: number
  cashScaleFirstAfter: 'FristNight' | 'Percent' | 'Money' | ''
  deductNumAfter: number
  datedateNum: string
  time: string
}

export interface Hotel {
  hotelId: string
  detail: {
    hotelName: string
    address: string
    businessZoneName: string
    review: { score: string }
    thumbNailUrl: string
  }
  /** kinds: 1 restaurant, 5 outside, 6 lobby, 8 rooms; sizes: 1 cover, 3 small, 7 full */
  images: { type: number; roomId?: string; locations: { size: 1 | 3 | 7; value: string }[] }[]
  bookingRules: { description: string }[]
  valueAdds: never[]
  drrRules: never[]
  gifts: never[]
  rooms: HotelRoom[]
  guaranteeRules: GuaranteeRule[]
  prepayRules: PrepayRule[]
}

/** Codes of the amenity table, joined by commas. */
export interface HotelAmenities {
  serviceAmenities?: string
  generalAmenities?: string
  recreationAmenities?: string
}

export interface HotelFacts {
  name: string
  address: string
  phone?: string
  establishmentDate: string
  renovationDate: string
  roomTotalAmount: number
  introEditor: string
  /** stands in for an empty introduction */
  features: string
  facilitiesV2?: HotelAmenities
  googleLon: string
  googleLat: string
}

/**
 * "1" to be approved, "2" rejected, "3" under way, "4" failed, "5" confirmed, "6" checked in, "7" checked out,
 * "8" cancelled, "9" not arrived, "10" payment failed
 */
export type HotelOrderStatus = '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '10'

export interface HotelOrder {
  showStatus: HotelOrderStatus
  showCancelBtn: boolean
  /** the approver's opinion */
  attitudeDesc: string
  createAt: string
  elongOrderId: string
  hotelName: string
  orderHotel: { hotelId: string }
  roomTypeName: string
  ratePlanName: string
  paymentType: 'SelfPay' | 'Prepay'
  arrivalDate: string
  departureDate: string
  /** "yyyy-MM-dd HH:mm" */
  latestArrivalTime: string
  numberOfRooms: number
  totalPrice: number
  nightlyRates: NightlyRate[]
  /** nights, and the price of the first */
  hotelPriceDetails: { time: number; price: number }[]
  guaranteeRule: Pick<GuaranteeRule, 'changeRule' | 'day' | 'time' | 'hour'> | ''
  /** the plan's texts as the booking form sent them, in JSON */
  hotelRuleInfo: string
  customers: { name: string; overProf: '0' | '1' }[]
  overProfDesc: string
  contact: { name: string; mobile: string }
  accounting: OrderAccounting[]
  acntDeptName: string
}

export interface HotelOrderRow {
  hotelOrderNo: string
  hotelName: string
  /** nights */
  hotelDays: number
  billAmount: number
  createTime: string
  hotelOrderStatus: HotelOrderStatus
}

export interface HotelAnswers {
  hotelCityQueryAll: { cityCode: string; cityName: string; cityNamePinyin: string }[]
  hotelDistrict: { id: string; name: string }[]
  hotelSearch: Paged<HotelSummary>
  hotelDetail: Hotel[]
  hotelDetailXML: HotelFacts
  hotelOrderGet: string
  /** true when an open order for that hotel stands in the way */
  hotelOrderCheck: boolean
  hotelOrderCreate: { needApprove: boolean }
  hotelOrderDetailX: HotelOrder
  hotelRecordMy: Paged<HotelOrderRow>
  hotelQueryCount: OrderCounts
}
