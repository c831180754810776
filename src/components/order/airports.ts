// The search of the flight city picker: it finds cities, the airports of a province, and single airports.
import type { Airport } from '@/shared/records/flight'

export interface AirportsFound {
  kind: '城市' | '省份' | '机场'
  /** name of the city or province; "" for all but the first city of a province, so that its name is shown once */
  cityName: string
  /** （所有机场） after the name of a city or province, else the short name of the single airport */
  airportStyle: string
  cityCode: string
  airportCode: string
  /** the airports that are listed below the name, each of which can be picked */
  airports: Airport[]
}

const all = { airportStyle: '（所有机场）', cityCode: '', airportCode: '' }

/**
 * Returns the cities and airports whose names contain the text. If the text is the whole name of a province, returns
 * the airports of its other cities too. `cities` has a list for each city, with its airports.
 */
export function airportsFor(cities: Airport[][], text: string): AirportsFound[] {
  const found: AirportsFound[] = []
  let province = text
  for (const airports of cities) {
    const ofCity = airports.filter(({ cityName }) => cityName?.includes(text))
    if (ofCity[0]) {
      const { cityName = '', cityCode } = ofCity[0]
      found.push({ ...all, kind: '城市', cityName, cityCode, airports: ofCity.length > 1 ? ofCity : [] })
    }

    // A city with the name of its province, such as 北京, has already been found by its own name.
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
