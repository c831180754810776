// What the flight city picker finds for a text: cities, the airports of a province, and airports by their own names.
import type { Airport } from '@/shared/records/flight'

export interface AirportsFound {
  kind: '城市' | '省份' | '机场'
  /** "" for a province that heads an earlier result */
  cityName: string
  airportStyle: string
  cityCode: string
  airportCode: string
  /** listed beneath, each to be picked by itself */
  airports: Airport[]
}

const all = { airportStyle: '（所有机场）', cityCode: '', airportCode: '' }

/** `cities` has the airports of each city. */
export function airportsFor(cities: Airport[][], text: string): AirportsFound[] {
  const found: AirportsFound[] = []
  let province = text
  for (const airports of cities) {
    const ofCity = airports.filter(({ cityName }) => cityName?.includes(text))
    if (ofCity[0]) {
      const { cityName = '', cityCode } = ofCity[0]
      found.push({ ...all, kind: '城市', cityName, cityCode, airports: ofCity.length > 1 ? ofCity : [] })
    }

    // A city that is a province of its own has been found by its name.
    const ofProvince = airports.filter((one) => one.provinceName === text && one.cityName !== text)
    if (ofProvince.length) {
      found.push({ ...all, kind: '省份', cityName: province, airports: ofProvince })
      province = ''
    }

    const named = airports.findLast(
      ({ airportName, cityName }) => airportName?.includes(text) && !cityName?.includes(text),
    )
    if (named) {
      const { cityName = '', cityCode, airportCode, airportShortName } = named
      found.push({
        kind: '机场',
        cityName,
        cityCode,
        airportCode,
        airportStyle: airportShortName,
        airports: [],
      })
    }
  }
  return found
}
