import type { CityRecord } from '@/shared'

export interface LetteredCity extends CityRecord {
  /** the letter under which the city is listed */
  letter: string
}

/**
 * Returns the city whose name the phone has returned as its location (`place`), with or without a suffix: "北京市" or
 * "北京". Undefined if the list doesn't have it.
 */
export function cityAt<City extends CityRecord>(cities: City[], place = ''): City | undefined {
  const short = place.slice(0, -1)
  if (!short) return undefined
  return (
    cities.find(({ cityName }) => cityName === place || cityName === short) ??
    cities.find(({ cityName }) => cityName.includes(place)) ??
    cities.find(({ cityName }) => cityName.includes(short))
  )
}
