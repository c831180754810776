// What is asked for when restaurants are looked for, and what the list says of each.
import { ShopSorting } from '@/shared/codes/meals'
import type { SentWith } from '@/shared/operations'
import type { Restaurant } from '@/shared/records/meal'

type Query = SentWith<'mealQuery'>

/** What the user has chosen. The place of the phone and the page go with each question anew. */
export type ShopSearch = Pick<Query, 'areaCode' | 'keyword' | 'category' | 'meter' | 'orderBy'>

export interface Here {
  lat: number
  lon: number
  /** 北京市 is 北京 here; empty where only the place is known */
  city: string
}

/** The place of the phone goes along only where distances count. */
export function shopQuery(search: ShopSearch, here: Here | undefined, page: number): Query {
  const centre = search.meter || search.orderBy === ShopSorting.nearest ? here : undefined
  return { ...search, latitude: centre?.lat, longitude: centre?.lon, page, limit: 10 }
}

/** The numbers under which a restaurant can be called. */
export const phoneNumbersOf = ({ serviceTel, serviceMobile }: Restaurant): string[] =>
  [serviceTel, serviceMobile].filter((number) => number && number !== '-')
