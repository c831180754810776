// How the sheets of the hotel list narrow and sort it, and what is sent for it.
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

/** Stars and prices stand in the search itself: the search form shows them too. */
export interface AppliedFilters extends Conditions {
  /** metres around the phone, as the user has chosen them */
  dis?: number
  /** the wide circle that is asked for where no other one is */
  isAround: boolean
}
export const noFilters: AppliedFilters = { isAround: true }
const wide = 20_000

/** Codes come from the sheet with a comma behind each. */
const joined = (codes: string) => codes.slice(0, -1) || undefined

export const withFilter = (now: AppliedFilters, { f, t, p, g, b }: HotelFilter): AppliedFilters => ({
  ...now,
  facilities: joined(f),
  themeIds: joined(t),
  paymentType: p || undefined,
  groupId: g || undefined,
  brandId: b || undefined,
})

export const withPlace = (now: AppliedFilters, { dis, zone, district }: PlaceFilter): AppliedFilters => ({
  ...now,
  dis: dis || undefined,
  // Nearest first needs a place to count from.
  isAround: now.sort === HotelSort.nearest,
  businessZoneId: zone || undefined,
  districtId: district || undefined,
})

const sortings: Record<SortChoice, HotelSort> = {
  [SortChoice.cheapest]: HotelSort.cheapest,
  [SortChoice.dearest]: HotelSort.dearest,
  [SortChoice.nearest]: HotelSort.nearest,
}

/** The very same narrowing where the sheet was confirmed without a change. */
export function withSort(now: AppliedFilters, { filter, clear }: SortFilter): AppliedFilters {
  if (clear) return { ...now, sort: undefined }
  if (!filter) return now
  const sort = sortings[filter.type]
  return { ...now, sort, isAround: sort === HotelSort.nearest }
}

interface Here {
  lat: number
  lon: number
}

export function hotelQuery(
  search: HotelSearch,
  narrowing: AppliedFilters,
  here: Here,
  page: number,
): HotelQuery {
  const { arrivalDate, departureDate, queryText, cityId, starRate, lowRate, highRate } = search
  const { dis, isAround, ...conditions } = narrowing
  const radius = dis ?? (isAround && wide)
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
    position: radius ? { longitude: here.lon, latitude: here.lat, radius } : undefined,
    ...conditions,
  }
}

/** Metres in words: 523m, 1.2km. */
export function distanceText(distance: string | number | undefined): string {
  const metres = Math.abs(Number(distance))
  if (!metres) return ''
  return metres < 1000 ? `${Math.floor(metres)}m` : `${(Math.round(metres / 100) / 10).toFixed(1)}km`
}

/** The supplier's score ends in a unit of his own. */
export const scoreText = (score: string | undefined): string => (score ? `${score.slice(0, -1)}分` : '')
