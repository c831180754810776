// What crosses between pages when hotels are searched and booked.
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

/** Records under their storage key. */
export interface HotelStorage {
  /** what the search form starts with */
  'hotel-position': HotelChannels['hotelcity']
  'hotel-beginDate': string
  'hotel-endDate': string
  'hotel-keyword': string
  'hotel-starrate': { detail: Partial<StarChoice> }
  hotelList: HotelSearch

  /** the hotel that is asked for, then the one that is booked */
  hotelDetail: HotelDetailQuery | HotelToBook
  /** the hotel whose room was tapped */
  hotelRate: PricedHotel
  hotelImages: HotelPictures
  hotelImgDetailXML: PictureTile
  /** the hotel's notices, and its longitude and latitude where they are known */
  bookRules: { bookRules: string; pos: number[] }

  /** the notice on the chosen rate plan */
  bookinginformation: PlanNotice
  /** the booking whose guarantee is to be confirmed */
  hotelConfirmInfo: HotelDraft
  /** the approver's whole opinion on an order */
  hotelDes: string
}

/** The days of a stay. */
interface Days {
  start: string
  end: string
}

/** Messages by their channel. */
export interface HotelChannels {
  hotelcity: { cityCode: string; city: string }
  /** the keyword, empty for none */
  hotelKey: string
  /** another stay: from the list to the search form, from a hotel to the list and to the search form */
  calendarsync: Days
  calendarsyncsel: Days
  calendarsyncselsel: Days
  /** the list was left with this keyword, and these stars and prices */
  hotelStarrate: { keyword?: string; detail?: StarChoice }
  /** who is called about a booking */
  contact: { phone: string; name: string }
}

/** What each page is opened with. */
export interface HotelPages {
  'components/hotel/hotel-index': Record<never, never>
  'components/hotel/hotel-city': Record<never, never>
  /** `searchParam` is the keyword */
  'components/hotel/hotel-search': { city: ParamValue; searchParam?: ParamValue }
  'components/hotel/business-zone': { city: ParamValue; status?: ParamValue }
  'components/hotel/theme-list': { city?: ParamValue; status?: ParamValue }
  /** the prices as typed */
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
