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
   * whether only hotels within `defaultRadius` are requested if there is no `dis`; servers ignore a radius unless the
   * phone is in the city of the search
   */
  isAround: boolean
}
export const noFilters: AppliedFilters = { isAround: true }
/** in metres */
const defaultRadius = 20_000

/** The sheet returns codes with a comma after each: removes the last one. */
const trimmed = (codes: string) => codes.slice(0, -1) || undefined

/** Returns `current` with the facilities, payment and brand that were chosen in the sheet `hotel-mult-select`. */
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
 * `hotel-location-select`.
 */
export const withPlace = (current: AppliedFilters, { dis, zone, district }: PlaceFilter): AppliedFilters => ({
  ...current,
  dis: dis || undefined,
  // Sorting by distance needs a position.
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
 * cleared the sheet. If the sheet was confirmed without a choice, returns `current` itself.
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

/** Returns the request for one page of the hotel list. The phone's `position` is only sent if a radius applies. */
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

/** Returns the score as 4.8分, whatever unit the supplier has put after it; `""` if there is no score. */
export const scoreText = (score: string | undefined): string => (score ? `${score.slice(0, -1)}分` : '')
