// The request for the list of restaurants, and the phone numbers of a restaurant.
import { ShopSorting } from '#domain/codes/meals'
import type { RequestOf } from '#domain/operations'
import type { Restaurant } from '#domain/records/meal'

type Query = RequestOf<'mealQuery'>

/** The city, keyword, filters and sorting that the user has chosen. */
export type ShopSearch = Pick<Query, 'areaCode' | 'keyword' | 'category' | 'meter' | 'orderBy'>

export interface PhonePosition {
  lat: number
  lon: number
  /** the city without 市: 北京; "" if it is unknown */
  city: string
}

/**
 * Returns the request for one page of the restaurant list; the first `page` is 1. The request contains the `position`
 * only if the user filters or sorts the restaurants by distance.
 */
export function shopQuery(search: ShopSearch, position: PhonePosition | undefined, page: number): Query {
  const centre = search.meter || search.orderBy === ShopSorting.nearest ? position : undefined
  return { ...search, latitude: centre?.lat, longitude: centre?.lon, page, limit: 10 }
}

/** Returns the phone numbers of a restaurant, `[]` if it has none. */
export const phoneNumbersOf = ({ serviceTel, serviceMobile }: Restaurant): string[] =>
  [serviceTel, serviceMobile].filter((number) => number && number !== '-')
