import type { CityRecord } from '#domain/records/shared'

export interface LetteredCity extends CityRecord {
  /** the letter under which the city is listed */
  letter: string
}

/**
 * Returns the city where the phone is, or `undefined` if no city matches. `place` is the name that the phone's location
 * service returns. Its last character may differ: "北京", "北京市" and "北京城" all find "北京市".
 *
 * A name of two characters can find a wrong city: "北安" finds "北京市" if 北安 isn't in `cities`.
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
