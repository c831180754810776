// API operations for finding and booking hotels, and for the user's hotel orders.
import type { AreaType, CancelReason } from '../codes/hotels'
import type { OrderTab } from '../codes/orders'
import type { OrderCounts } from '../records/flight'
import type {
  Hotel,
  HotelBooking,
  HotelDetailQuery,
  HotelFacts,
  HotelOrder,
  HotelOrderRow,
  HotelQuery,
  HotelSummary,
} from '../records/hotel'
import type { Paged } from '../records/response'
import { operation } from './operation'

/**
 * Pairs the server path of each hotel call with the types of its request and response. `operation`
 * returns a plain object with the path and any options, so nothing is sent here, and the types are
 * gone at run time: a wrong type shows up only where a page reads the data. Every entry but
 * `hotelTheme` leaves `argument` unset and so follows the default, a JSON body. Searches and
 * bookings go to paths under `/kvt-hotel`, while the user's order list and its counts come from
 * `/kvt-tem`.
 */
export const hotels = {
  hotelCityQueryAll: operation<undefined, { cityCode: string; cityName: string; cityNamePinyin?: string }[]>(
    '/kvt-hotel/hotel/domestic/geo/query_all_city',
  ),
  hotelDistrict: operation<{ cityCode: string; districtsType: AreaType }, { id: string; name: string }[]>(
    '/kvt-hotel/hotel/domestic/geo/query_district',
  ),
  hotelSearch: operation<HotelQuery, Paged<HotelSummary>>('/kvt-hotel/hotel/domestic/search'),
  hotelDetail: operation<HotelDetailQuery, Hotel[]>('/kvt-hotel/hotel/domestic/search_detail'),
  hotelDetailXML: operation<{ hotelId: string }, HotelFacts>(
    '/kvt-hotel/hotel/domestic/search_hteldetailxml',
  ),

  /** reserves and returns the number for a new hotel order */
  hotelOrderGet: operation<undefined, string>('/kvt-hotel/hotel/domestic/order/serialno/get'),
  hotelOrderCheck: operation<
    { hotelId: string },
    /** true if the user already has an order for this hotel that can still be cancelled */
    boolean
  >('/kvt-hotel/hotel/domestic/order/check'),
  hotelOrderCreate: operation<HotelBooking, { needApprove: boolean }>(
    '/kvt-hotel/hotel/domestic/order/create',
  ),
  hotelOrderDetailX: operation<{ affiliateConfirmationId: string }, HotelOrder>(
    '/kvt-hotel/hotel/domestic/order/detail',
  ),
  hotelOrderCancel: operation<{
    /**
     * The same key that `hotelOrderDetailX` takes, so a page that has loaded an order by it can
     * cancel with the same value.
     */
    affiliateConfirmationId: string
    /**
     * Optional like `reason`, and the type doesn't link the two: a call with both, with one or
     * with neither compiles.
     */
    cancelCode?: CancelReason
    /**
     * No response type follows this request, so `data` is `unknown` and a caller can't read fields
     * from it unchecked.
     */
    reason?: string
  }>('/kvt-hotel/hotel/domestic/order/cancel_order'),
  hotelRecordMy: operation<{ page: number; limit: number; state: OrderTab | '' }, Paged<HotelOrderRow>>(
    '/kvt-tem/tem/record/hotel/my',
  ),
  hotelQueryCount: operation<undefined, OrderCounts>('/kvt-tem/tem/record/hotel/count'),

  // The API also has the operations below. No page calls them.
  hotelApproval: operation<undefined>('/kvt-hotel/hotel/domestic/order/approve'),
  hotelCityQuery: operation<undefined>('/kvt-hotel/hotel/domestic/geo/query_city'),
  hotelExamine: operation<undefined>('/kvt-hotel/hotel/examine/get'),
  hotelOrderDetail: operation<undefined>('/kvt-tem/tem/record/hotel/get'),
  hotelQueryCity: operation<undefined>('/kvt-hotel/hotel/geo/query_city'),
  hotelQueryDistrict: operation<undefined>('/kvt-hotel/hotel/geo/query_district'),
  hotelQueryProvince: operation<undefined>('/kvt-hotel/hotel/geo/query_province'),
  hotelTheme: operation<undefined>('/kvt-hotel/hotel/domestic/brand.json', { argument: 'none' }),
}
