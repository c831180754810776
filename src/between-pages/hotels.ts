// Storage keys, channels and page parameters for searching and booking hotels.
import type { PictureType } from '#domain/codes/hotels'
import type {
  Hotel,
  HotelBooking,
  HotelDetailQuery,
  HotelQuery,
  HotelRoom,
  PlanNotice,
  PricedPlan,
} from '#domain/records/hotel'
import type { AccountingRowRecord, PassengerRecord } from '#domain/records/shared'
import type { WithRequired } from '#domain/records/with-required'
import type { StayApproval } from './codes'
import type { ParamValue } from './page-params'

export interface HotelStorage {
  // The next five keys have the user's last choices for a hotel search. The search form shows them when it opens again.
  'hotel-position': HotelChannels['hotelcity']
  'hotel-beginDate': string
  'hotel-endDate': string
  'hotel-keyword': string
  'hotel-starrate': { detail: Partial<StarChoice> }
  /** the search with which the list of hotels opens */
  hotelList: HotelSearch

  /** the chosen hotel: a `HotelDetailQuery` for the hotel's page, a `HotelToBook` for the booking form */
  hotelDetail: HotelDetailQuery | HotelToBook
  /** the hotel whose room the page `room-hotel` shows */
  hotelRate: PricedHotel
  /** the pictures that the page `hotel-image` shows */
  hotelImages: HotelPictures
  /** the pictures that the page `hotel-img-detail` shows: all pictures of a room, or a single picture */
  hotelImgDetailXML: PictureTile
  /** the notices and the position of a hotel, for the page `hotel-info` */
  bookRules: {
    /** the hotel's notices for its guests, as one text */
    bookRules: string
    /** the hotel's longitude and latitude, `[]` if unknown */
    pos: number[]
  }

  /** texts about the chosen rate plan: its payment, cancellation rule and price; no page reads this key */
  bookinginformation: PlanNotice
  /** the booking that the page `hotel-comfirm-info` shows and submits */
  hotelConfirmInfo: HotelDraft
  /** the approver's opinion on a hotel order, which the page `check-des` shows in full */
  hotelDes: string
}

/** The days of arrival and departure of a hotel stay, such as "2024-05-01". */
interface Days {
  start: string
  end: string
}

export interface HotelChannels {
  hotelcity: { cityCode: string; city: string }
  /** the keyword that was entered for a hotel search, "" for none */
  hotelKey: string
  /** sent to the search form: the days that the user has chosen in the list of hotels */
  calendarsync: Days
  /** sent to the list of hotels: the days that the user has chosen on a hotel's page */
  calendarsyncsel: Days
  /** sent to the search form: the days that the user has chosen on a hotel's page */
  calendarsyncselsel: Days
  /** sent to the search form: the keyword, stars and prices that the user has chosen in the list of hotels */
  hotelStarrate: { keyword?: string; detail?: StarChoice }
  /** the frequent contact that was picked for a hotel booking */
  contact: { phone: string; name: string }
}

export interface HotelPages {
  'components/hotel/hotel-index': Record<never, never>
  'components/hotel/hotel-city': Record<never, never>
  /** `searchParam` is the keyword */
  'components/hotel/hotel-search': { city: ParamValue; searchParam?: ParamValue }
  'components/hotel/business-zone': { city: ParamValue; status?: ParamValue }
  'components/hotel/theme-list': { city?: ParamValue; status?: ParamValue }
  /** `ol` and `oh` are the lowest and the highest price, as the user has typed them */
  'components/hotel/sel-hotel': { ol?: ParamValue; oh?: ParamValue }
  'components/hotel/hotel-detail': { cityId: ParamValue }
  'components/hotel/hotel-info': { hotelid: ParamValue }
  'components/hotel/hotel-image': Record<never, never>
  'components/hotel/hotel-img-detail': { type: PictureType }
  'components/hotel/room-hotel': { roomid: ParamValue }

  'components/hotel/hotel-confirm': { planid?: ParamValue; roomid?: ParamValue }
  'components/hotel/hotel-comfirm-info': { cityId: ParamValue }
  'components/hotel/order-detail': { no: ParamValue; from?: '0' | '4' | 'msg'; role?: '0' }
  'components/hotel/order-approval': {
    no: ParamValue
    from: StayApproval | 'msg'
    index?: ParamValue
    taskId?: ParamValue
  }

  'components/hotel/hotel-preview': Record<never, never>
  'components/common/hotel-order': Record<never, never>
  'components/common/hotel-pre': Record<never, never>
  'components/common/hotel-pre-info': Record<never, never>
  'components/common/hotel-search': Record<never, never>
}

/** The price and availability of a room's cheapest rate plan, as texts. */
export interface LowestOffer {
  /** average price per night: "388.00" */
  roomPrice: string
  /** 仅剩3间 if fewer than five rooms are left, 房间充足 if the supplier reports plenty, otherwise "" */
  allomentDes: string
  /** colour of the text 仅剩3间 or 房间充足, "" without a text */
  leftColor: string
}

/** A hotel as the page `hotel-detail` shows it. It has only the rate plans with a price, cheapest first. */
export interface OfferedHotel extends Omit<Hotel, 'detail' | 'rooms'> {
  detail: WithRequired<Hotel['detail'], 'review'>
  rooms: (Omit<HotelRoom, 'ratePlans'> & {
    /** the same as `name` */
    roomDes: string
    ratePlans: (PricedPlan & Partial<LowestOffer>)[]
  })[]
}

/** A hotel with its prices, which are only valid for the days in `asked`. */
export interface PricedHotel extends OfferedHotel {
  /** the request that loaded the prices */
  asked: Required<HotelDetailQuery>
}

/** The user's hotel search. Without a keyword, `queryText` is "" or the placeholder 关键字/酒店/地址. */
export interface HotelSearch extends HotelQuery {
  city: string
  /** names of the chosen star classes, or 价格/星级 if none is chosen */
  label: string
}

/** The star classes and the price range that the user has chosen in the sheet `star-select`. */
export interface StarChoice {
  /** codes of the star classes, each followed by a comma: "3,4," */
  filter: string
  /** names of the star classes, each followed by a comma: "三星,四星," */
  label: string
  /** the lowest price; "" or "0" without a limit */
  low: string | number
  /** the highest price; "" or 99999999 without a limit */
  high: string | number
  /** the lowest price as the user has typed it */
  ol: string | number
  /** the highest price as the user has typed it */
  oh: string | number
}

/** A tile on the page `hotel-image`: all pictures of a room, or a single picture of the hotel. */
export interface PictureTile {
  roomId: string
  /** number of pictures of the room, 0 if the tile shows the hotel */
  count: number
  cover: string
  name: string
  devices: RoomFeature[]
  /** the pictures in full size; "" for a picture that doesn't exist in full size */
  imgs: ({ size: number; value: string } | '')[]
}

export interface HotelPictures {
  hotelName: string
  /** the pictures, grouped by type; `count` is the number of pictures, not of tiles */
  imgTypes: { type: PictureType; name: string; count: number; items: PictureTile[] }[]
}

/** Texts about a rate plan: its cancellation rule, and how it is paid. */
export interface PlanTexts {
  /** the cancellation rule in a sentence, "" if unknown */
  rule: string
  /** the cancellation rule in short: 免费取消 */
  plantype: string
  /** the cancellation rule in a sentence, or the supplier's own description if the client doesn't know the rule */
  planDes: string
  /** how the stay is paid: 到店付 or 预付 */
  premethod: string
}

/** The hotel that is being booked. Only the rate plans of the chosen room have `PlanTexts`. */
export interface HotelToBook extends Omit<PricedHotel, 'rooms'> {
  rooms: (Omit<HotelRoom, 'ratePlans'> & { ratePlans: (PricedPlan & Partial<PlanTexts>)[] })[]
  /** features of the chosen room */
  params: RoomFeature[]
}

/** The texts in the summary of the stay that is being booked. */
export interface StaySummary {
  hotelName: string
  /** 5月1日 */
  arrivalDate: string
  departureDate: string
  /** 共2晚 */
  count: string
  roomType: string
  /** how the stay is paid: 到店付 or 预付 */
  orderType: string
  /** the cancellation rule in a sentence, "" if unknown */
  changeType: string
  /** the cancellation rule in short: 免费取消 */
  planRule: string
  /** 有担保 if a guarantee is needed, else "" */
  plangurand: string
  planname: string
  planDes: string
  imgsrc: string
  broadnet: string
  roomcount: number
}

export interface HotelPriceDetail {
  /** a row for each night: the day, the breakfast, and the price with the number of rooms */
  details: { label: string; des: string; count: string }[]
  /** how the stay is paid: 到店付 or 预付 */
  ordertype: string
  /** price of all rooms for the whole stay: "776.00" */
  money: string
  /** amount of the guarantee: "388.00"; "" if no guarantee is needed */
  gmoney: string
  /** where the stay is paid: 到店支付 or 在线支付 */
  ordertxt: string
}

/** A hotel booking that needs a guarantee. `hotel-comfirm-info` shows the booking and submits `orderParams`. */
export interface HotelDraft {
  orderParams: HotelBooking
  dataResult: StaySummary
  passengers: Pick<PassengerRecord, 'name' | 'phone' | 'recentCheckedBg'>[]
  priceDetail: HotelPriceDetail
  acntDeptName: string
  /** the rows of accounting information that have a value */
  accountArr: AccountingRowRecord[]
}

export interface RoomFeature {
  src: string
  text: string
}
