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
import type { AccountingRowRecord, PassengerRecord } from './shared'
import type { WithRequired } from './with-required'

export interface HotelSummary {
  hotelId: string
  hotelName: string
  thumbNailUrl: string
  /** average price per night of the cheapest room; 0 if no room is available */
  lowRate: number
  /** "1" to "5", "" for a hotel without stars */
  starRate: string
  /** the supplier's category, for hotels without stars */
  elongRecommend: string
  /** the score with its unit: "4.8分"; "" or missing if there is none */
  review?: { score: string }
  /** metres from the position in the request, "0" if unknown */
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
  paymentType: StayPayment
  averageRate: number
  /** price of one room for the whole stay */
  totalRate: number
  nightlyRates?: NightlyRate[]
  /** number of rooms left; 0 means plenty */
  currentAlloment: number
  /** each a single id, or "" */
  guaranteeRuleIds: string
  prepayRuleIds: string
}

/** A rate plan with prices, which can be booked. `nightlyRates` is `[]` if the supplier left it out. */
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

/** The rule of a rate plan for guarantees: when one is needed, how much it is, and until when it can be cancelled. */
export interface GuaranteeRule {
  guranteeRuleId: string
  description: string
  changeRule: 'NoChange' | 'NeedSomeDay' | 'NeedCheckinTime' | 'NeedCheckin24hour'
  guaranteeType: 'FirstNightCost' | 'FullNightCost'
  /** A guarantee is needed for arrivals from `startTime` to `endTime`, which is on the next day if `isTomorrow`. */
  isTimeGuarantee: boolean
  startTime: string
  endTime: string
  isTomorrow: boolean
  /** A guarantee is needed for up to `amount` rooms. */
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
  /** A picture may have a type that isn't in `PictureType`. */
  images?: { type: PictureType; roomId?: string; locations?: { size: PictureSize; value: string }[] }[]
  bookingRules?: { description: string }[]
  valueAdds: never[]
  drrRules: never[]
  gifts: never[]
  rooms?: HotelRoom[]
  guaranteeRules?: GuaranteeRule[]
  prepayRules?: PrepayRule[]
}

/** The price and availability of a room, shown with its cheapest plan. */
export interface LowestOffer {
  /** average price per night: "388.00" */
  roomPrice: string
  /** how many rooms are left, as a text (`allomentDes`) with its colour */
  allomentDes: string
  leftColor: string
}

/** A hotel as its page passes it on: the plans of each room are sorted by price, and the score is 4.8分. */
export interface OfferedHotel extends Omit<Hotel, 'detail' | 'rooms'> {
  detail: WithRequired<Hotel['detail'], 'review'>
  rooms: (Omit<HotelRoom, 'ratePlans'> & {
    /** the same as `name` */
    roomDes: string
    ratePlans: (PricedPlan & Partial<LowestOffer>)[]
  })[]
}

/** A hotel with the request that loaded it (`asked`): its prices are for those days, even if the search changes. */
export interface PricedHotel extends OfferedHotel {
  asked: Required<HotelDetailQuery>
}

/** Codes of amenities, joined by commas. `amenityNames` returns their names. */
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
  /** shown if `introEditor` is empty */
  features: string
  facilitiesV2?: HotelAmenities
  googleLon: string
  googleLat: string
}

export interface HotelOrder {
  showStatus: HotelOrderState
  showCancelBtn: boolean
  /** the approver's opinion */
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
  /** "yyyy-MM-dd HH:mm" */
  latestArrivalTime: string
  numberOfRooms: number
  totalPrice: number
  nightlyRates?: NightlyRate[]
  /** number of nights (`time`), and the price of the first */
  hotelPriceDetails?: { time: number; price: number }[]
  guaranteeRule: Pick<GuaranteeRule, 'changeRule' | 'day' | 'time' | 'hour'> | ''
  /** the `PlanNotice` that the booking form sent, in JSON */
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

/** Days as "2024-05-01". */
interface HotelStay {
  arrivalDate: string
  departureDate: string
}

export interface HotelQuery extends HotelStay {
  /** the keyword */
  queryText: string
  cityId: string
  invoiceMode: 'Hotel'
  /** codes joined by commas: "0,1,2,A" for budget hotels, "3", "4", "5" */
  starRate: string
  lowRate?: string | number
  highRate?: string | number
  pageIndex: number
  pageSize: number
  /** `radius` in metres */
  position?: { longitude: number; latitude: number; radius: number }
  sort?: HotelSort
  /** codes joined by commas */
  facilities?: string
  themeIds?: string
  paymentType?: string
  brandId?: string
  groupId?: string
  businessZoneId?: string
  districtId?: string
}

/** The hotel search that the pages share. Without a keyword, `queryText` is "" or `keywordPlaceholder`. */
export interface HotelSearch extends HotelQuery {
  city: string
  /** names of the chosen star classes, or 价格/星级 if none is chosen */
  label: string
}

/** The star classes and the price range that were chosen in the sheet `star-select`. */
export interface StarChoice {
  /** codes (`filter`) and names (`label`) of the star classes, each followed by a comma */
  filter: string
  label: string
  low: string | number
  high: string | number
  /** the prices as typed: `low` and `high` are set even if only one was typed */
  ol: string | number
  oh: string | number
}

export interface HotelDetailQuery extends HotelStay {
  /** id of one hotel */
  hotelIds: string
  options: string
  cityId?: string
}

/** A feature of a room, with its icon. */
export interface RoomFeature {
  src: string
  text: string
}

/** A tile on the page of a hotel's pictures: all pictures of a room, or a single other picture. */
export interface PictureTile {
  roomId: string
  /** number of the room's pictures; 0 for other pictures, which show no number */
  count: number
  cover: string
  name: string
  devices: RoomFeature[]
  /** the pictures in full size, "" for a picture without one */
  imgs: ({ size: number; value: string } | '')[]
}

export interface HotelPictures {
  hotelName: string
  /** the pictures by type */
  imgTypes: { type: PictureType; name: string; count: number; items: PictureTile[] }[]
}

/** The notice on a rate plan. A hotel order stores it, in `hotelRuleInfo`. */
export interface PlanNotice {
  dTitle: string
  /** 到店付 or 预付 (`dType`), with an explanation (`dPayType`) */
  dType: string
  dPayType: string
  /** until when the booking can be cancelled */
  dRule: string
  /** average price per night: "388.00" */
  dMoney: string
}

/** Texts about a rate plan: its cancellation rule, and how it is paid. */
export interface PlanTexts {
  /** until when the booking can be cancelled, "" if unknown */
  rule: string
  /** the rule in short: 免费取消 */
  plantype: string
  /** the rule, or else the supplier's description */
  planDes: string
  /** 到店付 or 预付 */
  premethod: string
}

/** The hotel that is being booked. Only the plans of the chosen room have `PlanTexts`. */
export interface HotelToBook extends Omit<PricedHotel, 'rooms'> {
  rooms: (Omit<HotelRoom, 'ratePlans'> & { ratePlans: (PricedPlan & Partial<PlanTexts>)[] })[]
  /** features of the chosen room */
  params: RoomFeature[]
}

export interface HotelBooking
  extends
    HotelStay,
    Pick<
      RatePlan,
      'customerType' | 'currencyCode' | 'roomTypeId' | 'ratePlanId' | 'paymentType' | 'hotelCode'
    > {
  /** the `PlanNotice` in JSON */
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

/** Texts about the stay that is being booked. */
export interface StaySummary {
  hotelName: string
  /** 5月1日 */
  arrivalDate: string
  departureDate: string
  /** 共2晚 */
  count: string
  roomType: string
  /** 到店付 */
  orderType: string
  /** the cancellation rule (`changeType`), and in short (`planRule`): 免费取消 */
  changeType: string
  planRule: string
  /** 有担保 if a guarantee is needed, else "" */
  plangurand: string
  planname: string
  planDes: string
  imgsrc: string
  broadnet: string
  roomcount: number
}

/** The price details of a hotel booking. */
export interface HotelPriceDetail {
  /** a row for each night */
  details: { label: string; des: string; count: string }[]
  /** 到店付 or 预付 */
  ordertype: string
  /** price of all rooms for the whole stay: "776.00" */
  money: string
  /** the guarantee for one room, "" if none is needed */
  gmoney: string
  /** 到店支付 or 在线支付 */
  ordertxt: string
}

/**
 * A hotel booking that needs a guarantee, as the form passes it to the confirmation page, which shows it and submits
 * `orderParams`.
 */
export interface HotelDraft {
  orderParams: HotelBooking
  dataResult: StaySummary
  passengers: Pick<PassengerRecord, 'name' | 'phone' | 'recentCheckedBg'>[]
  priceDetail: HotelPriceDetail
  acntDeptName: string
  /** the accounting rows that have a value */
  accountArr: AccountingRowRecord[]
}
