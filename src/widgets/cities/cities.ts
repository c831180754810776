import type { CityRecord } from '@/shared'

export interface LetteredCity extends CityRecord {
  /** the letter under which the city is listed */
  letter: string
}

/**
 * Returns the city whose name matches `place`, the name of the city where the phone is. A city with exactly this name
 * comes first. Otherwise `place` may be a part of the city's name, and its last character may differ: "北京" and
 * "北京城" both find "北京市". Returns undefined if no city matches, as for an address such as "北京市朝阳区", or if
 * `place` has less than two characters.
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
