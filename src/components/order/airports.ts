// The search of the flight city picker: it finds cities, the airports of a province, and single airports.
import type { Airport } from '#domain/records/flight'

export interface AirportsFound {
  kind: '城市' | '省份' | '机场'
  /**
   * the name of the city or province. A province has a result for each of its cities: the first one has the name, and the
   * others have "".
   */
  cityName: string
  /** the short name of an airport, such as 虹桥机场; （所有机场） for a city or a province */
  airportStyle: string
  cityCode: string
  airportCode: string
  /** the airports to list below this result; `[]` for an airport, and for a city with only one airport */
  airports: Airport[]
}

const all = { airportStyle: '（所有机场）', cityCode: '', airportCode: '' }

/**
 * Returns the search results for `text`, in the order of `cities`:
 * - each city whose name contains `text`
 * - for each other city, its last airport whose full or short name contains `text`
 * - if `text` is the whole name of a province, the airports of its cities
 *
 * Each list in `cities` has the airports of one city. Don't pass "" as `text`: it would find every city.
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

    // The city 吉林 is in the province 吉林. The results already have this city, so leave out its airports here.
    const ofProvince = airports.filter((one) => one.provinceName === text && one.cityName !== text)
    if (ofProvince.length) {
      found.push({ ...all, kind: '省份', cityName: province, airports: ofProvince })
      province = ''
    }

    // The screen shows 上海虹桥机场, but the full name is 上海虹桥国际机场: find both.
    const named = airports.findLast(
      ({ airportName, airportShortName = '', cityName = '' }) =>
        !cityName.includes(text) &&
        [airportName, cityName + airportShortName].some((name) => name?.includes(text)),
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
