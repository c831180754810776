import type { CityRecord } from '@/shared'

export interface LetteredCity extends CityRecord {
  /** the letter under which the city is listed */
  letter: string
}

/**
 * Returns the city where the phone is. `place` is its name as the phone's location service returns it. The first of
 * these matches counts:
 * - a city whose name is `place`, with or without the last character: "北京市" finds "北京";
 * - a city whose name contains `place`: "北京" finds "北京市";
 * - a city whose name contains `place` without the last character: "北京城" finds "北京市". If `place` has only two
 *   characters, this can be a wrong city: "北安" finds "北京市" if 北安 isn't in `cities`.
 *
 * Returns undefined if no city matches, as for an address such as "北京市朝阳区", or if `place` has less than two
 * characters.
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
