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
  /** the distance from the phone that the user has chosen, in metres */
  dis?: number
  /**
   * whether only hotels within `defaultRadius` of the phone are requested, if the user has chosen no distance (`dis`).
   * Servers ignore a radius unless the phone is in the city of the search.
   */
  isAround: boolean
}
/** the filters with which the list opens */
export const initialFilters: AppliedFilters = { isAround: true }
/** the default distance from the phone, in metres */
const defaultRadius = 20_000

/** Removes the last comma of codes such as "1,2,": the sheet `hotel-mult-select` returns them like this. */
const trimmed = (codes: string) => codes.slice(0, -1) || undefined

/**
 * Returns `current` with the facilities, themes, payment and brand that were chosen in the sheet `hotel-mult-select`.
 * Removes those that aren't chosen any more.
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
 * Returns `current` with the distance, business zone and district that were chosen in the sheet
 * `hotel-location-select`. Removes those that aren't chosen any more.
 */
export const withPlace = (current: AppliedFilters, { dis, zone, district }: PlaceFilter): AppliedFilters => ({
  ...current,
  dis: dis || undefined,
  // Keep the default distance if the list is sorted by distance: only a request with a distance contains the phone's
  // position.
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
 * Returns `current` with the sorting that was chosen in the sheet `hotel-sort-select`, or without one if the user has
 * cleared the sheet. Sorting by price also removes the default distance (`isAround`). If the sheet was confirmed
 * without a choice, returns `current` itself: the list needn't be reloaded.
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
 * Returns the request for one page of the hotel list. The phone's `position` is only sent if hotels are searched around
 * it: see `dis` and `isAround` of `AppliedFilters`.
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

/** Returns a distance in metres as 523m or 1.2km; `""` if it is 0 or missing. */
export function distanceText(distance: string | number | undefined): string {
  const metres = Math.abs(Number(distance))
  if (!metres) return ''
  return metres < 1000 ? `${Math.floor(metres)}m` : `${(Math.round(metres / 100) / 10).toFixed(1)}km`
}

/**
 * Returns a hotel's score as 4.8分; `""` if there is none. The last character of `score` is the supplier's unit,
 * whatever it is.
 */
export const scoreText = (score: string | undefined): string => (score ? `${score.slice(0, -1)}分` : '')
