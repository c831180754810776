// Storage keys, channels and page parameters for searching and booking hotels.
import type { PictureType } from '../codes/hotels'
import type { StayApproval } from '../codes/pages'
import type {
  HotelDetailQuery,
  HotelDraft,
  HotelPictures,
  HotelSearch,
  HotelToBook,
  PictureTile,
  PlanNotice,
  PricedHotel,
  StarChoice,
} from '../records/hotel'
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

  /** texts about the chosen rate plan: its payment, cancellation rule and price */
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
