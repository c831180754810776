// Hotels, their rooms with prices and rules, and hotel orders. Misspelt names are the supplier's.
import type {
  HotelOrderState,
  HotelSort,
  Network,
  PictureSize,
  PictureType,
  StayPayment,
} from '../codes/hotels'
import type { StoredVerdict } from '../codes/travellers'
import type { OrderAccounting } from './flight'
import type { PassengerRecord } from './shared'
import type { WithRequired } from './with-required'

export interface HotelSummary {
  hotelId: string
  hotelName: string
  thumbNailUrl: string
  /** average price per night of the cheapest room, 0 if unknown */
  lowRate: number
  /** "1" to "5", "" for a hotel without stars */
  starRate: string
  /** the supplier's category: "3" is 舒适型. Pages show the category if the hotel has no stars. */
  elongRecommend: string
  /** the score with its unit: "4.8分"; "" or missing if there is none */
  review?: { score: string }
  /** distance from the phone in metres, "0" if unknown */
  distance: string
  businessZoneName: string
}

export interface NightlyRate {
  date: string
  /** the price of one room for this night */
  member: number
  breakfastCount: 0 | 1 | 2
}

export interface RatePlan {
  /** Two plans of a room can share this id. Their `roomTypeId` then differs. */
  ratePlanId: string
  ratePlanName: string
  roomTypeId: string
  hotelCode: string
  customerType: string
  currencyCode: string
  paymentType: StayPayment
  averageRate: number
  /** price of one room for the whole stay */
  totalRate: number
  nightlyRates?: NightlyRate[]
  /** number of rooms left; 0 means plenty */
  currentAlloment: number
  /** a single id, despite the name; "" without a guarantee rule */
  guaranteeRuleIds: string
  /** a single id, despite the name; "" without a prepayment rule */
  prepayRuleIds: string
}

/** A rate plan that has a price. `nightlyRates` is `[]` if the supplier hasn't sent the price of each night. */
export type PricedPlan = WithRequired<RatePlan, 'nightlyRates'>

export interface HotelRoom {
  roomId: string
  roomTypeId: string
  name: string
  imageUrl: string
  /** square metres, also as a range: 25-30 */
  area: number | string
  bedType: string
  hasWindow: boolean
  broadnet: Network
  floor: string
  capcity: number
  hasTV: boolean
  hasBlower: boolean
  hasSafeBox: boolean
  hasFridge: boolean
  hasBottleWater: boolean
  hasMicrowave: boolean
  hasBathtub: boolean
  ratePlans?: RatePlan[]
}

/** A guarantee rule: which bookings need a guarantee, its amount, and until when the bookings can be cancelled. */
export interface GuaranteeRule {
  guranteeRuleId: string
  description: string
  changeRule: 'NoChange' | 'NeedSomeDay' | 'NeedCheckinTime' | 'NeedCheckin24hour'
  guaranteeType: 'FirstNightCost' | 'FullNightCost'
  /** true if arrivals between `startTime` and `endTime` need a guarantee */
  isTimeGuarantee: boolean
  startTime: string
  endTime: string
  /** whether `endTime` is on the second day of the stay */
  isTomorrow: boolean
  /** true if bookings of up to `amount` rooms need a guarantee (预订2间及以内需担保) */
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
    review?: { score: string }
    thumbNailUrl: string
  }
  /** The supplier may also send a `type` that `PictureType` doesn't have. */
  images?: { type: PictureType; roomId?: string; locations?: { size: PictureSize; value: string }[] }[]
  bookingRules?: { description: string }[]
  valueAdds: never[]
  drrRules: never[]
  gifts: never[]
  rooms?: HotelRoom[]
  guaranteeRules?: GuaranteeRule[]
  prepayRules?: PrepayRule[]
}

/** Codes of a hotel's amenities, joined by commas: "10,24,205". `amenityNames` returns their names. */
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
  /** a description of the hotel, shown if `introEditor` is "" */
  features: string
  facilitiesV2?: HotelAmenities
  googleLon: string
  googleLat: string
}

export interface HotelOrder {
  showStatus: HotelOrderState
  showCancelBtn: boolean
  /** the approver's opinion on the order */
  attitudeDesc: string
  createAt: string
  elongOrderId: string
  hotelName: string
  orderHotel?: { hotelId: string }
  roomTypeName: string
  ratePlanName: string
  paymentType: StayPayment
  arrivalDate: string
  departureDate: string
  /** "2024-05-01 18:00" */
  latestArrivalTime: string
  numberOfRooms: number
  totalPrice: number
  nightlyRates?: NightlyRate[]
  /** a list with one entry: `time` is the number of nights, `price` the price of the first night */
  hotelPriceDetails?: { time: number; price: number }[]
  guaranteeRule: Pick<GuaranteeRule, 'changeRule' | 'day' | 'time' | 'hour'> | ''
  /** texts about the booked rate plan: a `PlanNotice` as JSON */
  hotelRuleInfo: string
  customers: { name: string; overProf: StoredVerdict }[]
  overProfDesc: string
  contact: { name: string; mobile: string }
  accounting: OrderAccounting[]
  acntDeptName: string
}

export interface HotelOrderRow {
  hotelOrderNo: string
  hotelName: string
  /** number of nights */
  hotelDays: number
  billAmount: number
  createTime: string
  hotelOrderStatus: HotelOrderState
}

/** The first and the last day of a hotel stay, such as "2024-05-01". */
interface HotelStay {
  arrivalDate: string
  departureDate: string
}

export interface HotelQuery extends HotelStay {
  /** the keyword that the user has entered, "" for none */
  queryText: string
  cityId: string
  invoiceMode: 'Hotel'
  /** codes of star classes: "3,4" for three and four stars, "0,1,2,A" for budget hotels, "" for all hotels */
  starRate: string
  lowRate?: string | number
  highRate?: string | number
  pageIndex: number
  pageSize: number
  /** the phone's position. Limits the search to hotels within `radius` metres of it, unless that is `defaultRadius`. */
  position?: { longitude: number; latitude: number; radius: number }
  sort?: HotelSort
  /** codes of facilities, joined by commas: "1,5" for 免费wifi and 免费停车场 */
  facilities?: string
  /** codes of hotel themes, such as 海景; unused */
  themeIds?: string
  paymentType?: string
  brandId?: string
  groupId?: string
  businessZoneId?: string
  districtId?: string
}

export interface HotelDetailQuery extends HotelStay {
  /** despite the name, the id of one hotel */
  hotelIds: string
  options: string
  cityId?: string
}

/** Texts about a rate plan: its name, payment, cancellation rule and price. */
export interface PlanNotice {
  dTitle: string
  /** how the stay is paid: 到店付 or 预付 */
  dType: string
  /** a sentence about how the stay is paid: 本次订单费用将由公司支付 */
  dPayType: string
  /** the cancellation rule in a sentence, "" if unknown */
  dRule: string
  /** average price per night: "388.00" */
  dMoney: string
}

export interface HotelBooking
  extends
    HotelStay,
    Pick<
      RatePlan,
      'customerType' | 'currencyCode' | 'roomTypeId' | 'ratePlanId' | 'paymentType' | 'hotelCode'
    > {
  /** texts about the booked rate plan: a `PlanNotice` as JSON */
  hotelRuleInfo: string
  hotelId: string
  /** the order number */
  affiliateConfirmationId: string
  numberOfRooms: number
  numberOfCustomers: number
  /** "2024-05-01 18:00" */
  latestArrivalTime: string
  earliestArrivalTime: string
  totalPrice: number
  customers: (Pick<PassengerRecord, 'name' | 'userId' | 'overProf'> & { mobile: string })[]
  contact: { name: string; mobile: string; gender: 'Unknown' | '' }
  roomTypeName: string
  cityCode: string
  accountingCode: string[]
  acntDeptId: string
  overProf: string
  overProfDesc: string
}
