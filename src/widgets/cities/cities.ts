import type { CityRecord } from '@/shared'

export interface LetteredCity extends CityRecord {
  /** the letter under which the city is listed */
  letter: string
}

/**
 * Returns the city whose name matches `place`, the location that the phone has returned. A part of the name is enough,
 * and the last character may differ: "北京" and "北京城" both find "北京市". A city with exactly this name comes first.
 * Returns undefined if no city matches, or if `place` has less than two characters.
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
