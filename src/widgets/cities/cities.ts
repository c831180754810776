import type { CityRecord } from '@/shared'

export interface LetteredCity extends CityRecord {
  /** under which it is listed */
  letter: string
}

/** The city of a located place, whose name comes with its suffix or without: "北京市" or "北京". */
export function cityAt<City extends CityRecord>(cities: City[], place = ''): City | undefined {
  const short = place.slice(0, -1)
  if (!short) return undefined
  return (
    cities.find(({ cityName }) => cityName === place || cityName === short) ??
    cities.find(({ cityName }) => cityName.includes(place)) ??
    cities.find(({ cityName }) => cityName.includes(short))
  )
}
