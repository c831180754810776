// The filters and the sorting of the hotel list, and the request for its hotels.
import { defaultRadius, HotelSort, SortChoice } from '#domain/codes/hotels'
import type { HotelQuery } from '#domain/records/hotel'
import type { HotelSearch } from '@/between-pages/hotels'
import { keywordOf } from '@/shared/business/hotels'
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
  /** the maximum distance from the phone in metres, if the user has chosen one */
  dis?: number
  /** whether the request contains the phone's position, with `defaultRadius`, even if `dis` isn't set */
  isAround: boolean
}
export const initialFilters: AppliedFilters = { isAround: true }

/** Returns codes without the comma at their end: "1,2" for "1,2,", and undefined for "". */
const trimmed = (codes: string) => codes.slice(0, -1) || undefined

/** Returns `current` with the brand, facilities and way to pay that are now chosen in `hotel-mult-select`. */
export const withFilter = (current: AppliedFilters, { f, t, p, g, b }: HotelFilter): AppliedFilters => ({
  ...current,
  facilities: trimmed(f),
  themeIds: trimmed(t),
  paymentType: p || undefined,
  groupId: g || undefined,
  brandId: b || undefined,
})

/**
 * Returns `current` with the user's choice in the sheet `hotel-location-select` in place of their earlier choice there.
 * Also removes the default radius (`isAround`), unless the list is sorted by distance.
 */
export const withPlace = (current: AppliedFilters, { dis, zone, district }: PlaceFilter): AppliedFilters => ({
  ...current,
  dis: dis || undefined,
  // Sorting by distance needs a radius: without a radius, `hotelQuery` doesn't send the phone's position.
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
 * Returns `current` with the user's choice in the sheet `hotel-sort-select`. Sorting by distance also sets the default
 * radius (`isAround`), and sorting by price removes it. If the user has neither chosen nor removed a sorting, returns
 * `current` itself: the list needn't be reloaded.
 */
export function withSort(current: AppliedFilters, { filter, clear }: SortFilter): AppliedFilters {
  if (clear) return { ...current, sort: undefined }
  if (!filter) return current
  const sort = sortings[filter.type]
  return { ...current, sort, isAround: sort === HotelSort.nearest }
}

/** The phone's position; 0 and 0 if it is unknown. */
interface Position {
  lat: number
  lon: number
}

/**
 * Returns the request for one page of the hotel list; the first `page` is 1. The request contains the phone's position
 * only if `filters` contain a radius: `dis` or `isAround`.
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

/** Returns a distance in metres as a text: 523m or 1.2km. "" if the distance is 0 or missing. */
export function distanceText(distance: string | number | undefined): string {
  const metres = Math.abs(Number(distance))
  if (!metres) return ''
  return metres < 1000 ? `${Math.floor(metres)}m` : `${(Math.round(metres / 100) / 10).toFixed(1)}km`
}

/** Returns a hotel's score with 分 in place of the supplier's unit: 4.8分. "" without a score. */
export const scoreText = (score: string | undefined): string => (score ? `${score.slice(0, -1)}分` : '')
