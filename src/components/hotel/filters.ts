// The filters and the sorting of the hotel list, and the request for its hotels.
import { keywordOf } from '@/shared/business/hotels'
import { HotelSort, SortChoice } from '@/shared/codes/hotels'
import type { HotelQuery, HotelSearch } from '@/shared/records/hotel'
import type { PlaceFilter } from '@/widgets/hotels/hotel-location-select.vue'
import type { HotelFilter } from '@/widgets/hotels/hotel-mult-select.vue'
import type { SortFilter } from '@/widgets/hotels/hotel-sort-select.vue'

type Conditions = Pick<
  HotelQuery,
  'facilities' | 'themeIds' | 'paymentType' | 'brandId' | 'groupId' | 'businessZoneId' | 'districtId' | 'sort'
>

/**
 * The filters and the sorting of the hotel list. Stars and prices are in the `HotelSearch` instead, since the search
 * form shows them too.
 */
export interface AppliedFilters extends Conditions {
  /** the maximum distance from the phone, in metres; missing if the user hasn't chosen one */
  dis?: number
  /** whether the list is limited to hotels within 20 km of the phone. A distance in `dis` replaces this limit. */
  isAround: boolean
}
export const initialFilters: AppliedFilters = { isAround: true }
/** the limit that `isAround` sets, in metres */
const defaultRadius = 20_000

/**
 * Removes the comma at the end of the codes that the sheet `hotel-mult-select` returns: "1,2," becomes "1,2". Returns
 * `undefined` for "".
 */
const trimmed = (codes: string) => codes.slice(0, -1) || undefined

/**
 * Returns a copy of `current` with the facilities, the way to pay and the brand that the user has chosen in the sheet
 * `hotel-mult-select`. Each of these three filters is removed if nothing is chosen for it.
 */
export const withFilter = (current: AppliedFilters, { f, t, p, g, b }: HotelFilter): AppliedFilters => ({
  ...current,
  facilities: trimmed(f),
  themeIds: trimmed(t),
  paymentType: p || undefined,
  groupId: g || undefined,
  brandId: b || undefined,
})

/**
 * Returns a copy of `current` with the distance, the business zone and the district that the user has chosen in the
 * sheet `hotel-location-select`. Each of these three filters is removed if nothing is chosen for it.
 *
 * The default limit of 20 km (`isAround`) is also removed, unless the list is sorted by distance: this sorting needs a
 * limit.
 */
export const withPlace = (current: AppliedFilters, { dis, zone, district }: PlaceFilter): AppliedFilters => ({
  ...current,
  dis: dis || undefined,
  // Sorting by distance needs a limit: without a limit, `hotelQuery` doesn't send the phone's position.
  isAround: current.sort === HotelSort.nearest,
  businessZoneId: zone || undefined,
  districtId: district || undefined,
})

const sortings: Record<SortChoice, HotelSort> = {
  [SortChoice.cheapest]: HotelSort.cheapest,
  [SortChoice.dearest]: HotelSort.dearest,
  [SortChoice.nearest]: HotelSort.nearest,
}

/**
 * Returns a copy of `current` with the sorting that the user has chosen in the sheet `hotel-sort-select`. Sorting by
 * distance also sets the default limit of 20 km (`isAround`), and sorting by price removes this limit.
 *
 * If `clear` is true, only the sorting is removed. If the user has changed nothing, returns `current` itself: the list
 * needn't be reloaded.
 */
export function withSort(current: AppliedFilters, { filter, clear }: SortFilter): AppliedFilters {
  if (clear) return { ...current, sort: undefined }
  if (!filter) return current
  const sort = sortings[filter.type]
  return { ...current, sort, isAround: sort === HotelSort.nearest }
}

interface Position {
  lat: number
  lon: number
}

/**
 * Returns the request `hotelSearch` for one page of the hotel list; the first `page` is 1. `position` is the phone's
 * position, with 0 for `lat` and `lon` if it is unknown. The request only contains the position if the filters limit
 * the distance from the phone: see `dis` and `isAround` of `AppliedFilters`.
 */
export function hotelQuery(
  search: HotelSearch,
  filters: AppliedFilters,
  position: Position,
  page: number,
): HotelQuery {
  const { arrivalDate, departureDate, queryText, cityId, starRate, lowRate, highRate } = search
  const { dis, isAround, ...conditions } = filters
  const radius = dis ?? (isAround && defaultRadius)
  return {
    arrivalDate,
    departureDate,
    queryText: keywordOf(queryText),
    cityId,
    invoiceMode: 'Hotel',
    starRate,
    lowRate,
    highRate,
    pageIndex: page,
    pageSize: 10,
    position: radius ? { longitude: position.lon, latitude: position.lat, radius } : undefined,
    ...conditions,
  }
}

/**
 * Returns a distance as a text: 523m, or 1.2km from 1000 metres on; `""` if the distance is 0 or missing. `distance` is
 * in metres.
 */
export function distanceText(distance: string | number | undefined): string {
  const metres = Math.abs(Number(distance))
  if (!metres) return ''
  return metres < 1000 ? `${Math.floor(metres)}m` : `${(Math.round(metres / 100) / 10).toFixed(1)}km`
}

/**
 * Returns a hotel's score as a text: 4.8分; `""` if there is none. `score` is the supplier's text. Its last character,
 * a unit, is replaced by 分.
 */
export const scoreText = (score: string | undefined): string => (score ? `${score.slice(0, -1)}分` : '')
