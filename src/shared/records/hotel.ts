// Hotels, their rooms with prices and rules, and hotel orders. Odd spellings are the supplier's own.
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
  /** the cheapest average night of the stay; 0 when there is no room */
  lowRate: number
  /** "1" to "5", empty without one */
  starRate: string
  /** the supplier's own class, for hotels without stars */
  elongRecommend: string
  /** "4.8分" or nothing */
  review?: { score: string }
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
  paymentType: StayPayment
  averageRate: number
  /** the whole stay of one room */
  totalRate: number
  nightlyRates?: NightlyRate[]
  /** rooms left; 0 means plenty */
  currentAlloment: number
  /** one id or nothing */
  guaranteeRuleIds: string
  prepayRuleIds: string
}

/** A plan that can be booked, with each of its nights. */
export type PricedPlan = WithRequired<RatePlan, 'nightlyRates'>

export interface HotelRoom {
  roomId: string
  roomTypeId: string
  name: string
  imageUrl: string
  /** square metres, or from and to: 25-30 */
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
  /** a guarantee is needed up to this number of rooms */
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
  /** some show what has no code here */
  images?: { type: PictureType; roomId?: string; locations?: { size: PictureSize; value: string }[] }[]
  bookingRules?: { description: string }[]
  valueAdds: never[]
  drrRules: never[]
  gifts: never[]
  rooms?: HotelRoom[]
  guaranteeRules?: GuaranteeRule[]
  prepayRules?: PrepayRule[]
}

/** The cheapest plan of a room carries what the room is offered for. */
export interface LowestOffer {
  /** the average night: "388.00" */
  roomPrice: string
  /** how many rooms are left, in words, and the colour of it */
  allomentDes: string
  leftColor: string
}

/** A hotel as its page hands it on: the plans of each room by price, the score as 4.8分. */
export interface OfferedHotel extends Omit<Hotel, 'detail' | 'rooms'> {
  detail: WithRequired<Hotel['detail'], 'review'>
  rooms: (Omit<HotelRoom, 'ratePlans'> & {
    /** its name again */
    roomDes: string
    ratePlans: (PricedPlan & Partial<LowestOffer>)[]
  })[]
}

/** The hotel with what it was asked for: its prices are for those days, whatever is searched for meanwhile. */
export interface PricedHotel extends OfferedHotel {
  asked: Required<HotelDetailQuery>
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
  /** nights, and the price of the first */
  hotelPriceDetails?: { time: number; price: number }[]
  guaranteeRule: Pick<GuaranteeRule, 'changeRule' | 'day' | 'time' | 'hour'> | ''
  /** the plan's texts as the booking form sent them, in JSON */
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
  /** nights */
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
  /** codes joined by commas: "0,1,2,A" for cheap hotels, "3", "4", "5" */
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

/** The search as the pages of the hotel road share it. No keyword may also read 关键字/酒店/地址. */
export interface HotelSearch extends HotelQuery {
  city: string
  /** the chosen stars, or 价格/星级 */
  label: string
}

/** Stars and prices as their sheet reports them. */
export interface StarChoice {
  /** codes and names, each followed by a comma */
  filter: string
  label: string
  low: string | number
  high: string | number
  /** the prices as typed */
  ol: string | number
  oh: string | number
}

export interface HotelDetailQuery extends HotelStay {
  /** one hotel */
  hotelIds: string
  options: string
  cityId?: string
}

/** A facility of a room with its icon. */
export interface RoomFeature {
  src: string
  text: string
}

/** A tile of the picture page: all pictures of a room, or one other picture. */
export interface PictureTile {
  roomId: string
  /** 0 where it isn't shown */
  count: number
  cover: string
  name: string
  devices: RoomFeature[]
  /** an empty text stands for a picture without its full size */
  imgs: ({ size: number; value: string } | '')[]
}

export interface HotelPictures {
  hotelName: string
  /** by kind */
  imgTypes: { type: PictureType; name: string; count: number; items: PictureTile[] }[]
}

/** The notice on a rate plan, which an order keeps. */
export interface PlanNotice {
  dTitle: string
  /** 到店付 or 预付, and what that means */
  dType: string
  dPayType: string
  /** until when the room can be given up */
  dRule: string
  /** the average night: "388.00" */
  dMoney: string
}

/** A rate plan's rule for giving the room up, and how it is paid, in words. */
export interface PlanTexts {
  rule: string
  plantype: string
  planDes: string
  premethod: string
}

/** The hotel that is booked; the plans of the chosen room have their texts. */
export interface HotelToBook extends Omit<PricedHotel, 'rooms'> {
  rooms: (Omit<HotelRoom, 'ratePlans'> & { ratePlans: (PricedPlan & Partial<PlanTexts>)[] })[]
  /** facilities of the chosen room */
  params: RoomFeature[]
}

export interface HotelBooking
  extends
    HotelStay,
    Pick<
      RatePlan,
      'customerType' | 'currencyCode' | 'roomTypeId' | 'ratePlanId' | 'paymentType' | 'hotelCode'
    > {
  /** the plan's notice in JSON */
  hotelRuleInfo: string
  hotelId: string
  /** the order's number */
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

/** A stay that is being booked, in words. */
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
  /** until when it can be given up, and the same in short */
  changeType: string
  planRule: string
  /** 有担保 while a guarantee is needed */
  plangurand: string
  planname: string
  planDes: string
  imgsrc: string
  broadnet: string
  roomcount: number
}

/** What a booking costs. */
export interface HotelPriceDetail {
  /** one night each */
  details: { label: string; des: string; count: string }[]
  ordertype: string
  money: string
  /** the guarantee of one room, empty without one */
  gmoney: string
  ordertxt: string
}

/** What is shown and sent where a booking needs a guarantee. */
export interface HotelDraft {
  orderParams: HotelBooking
  dataResult: StaySummary
  passengers: Pick<PassengerRecord, 'name' | 'phone' | 'recentCheckedBg'>[]
  priceDetail: HotelPriceDetail
  acntDeptName: string
  /** the rows that have a value */
  accountArr: AccountingRowRecord[]
}
