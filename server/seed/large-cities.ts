// The large cities by their hotel code ("0101" is 北京), with the position of their centre and their group. Each group
// has its own maximum price of a hotel night.
import { lookUp } from '#domain/codes/code'
import type { HotCityCode } from '#domain/rules/cities'
import { cities, type City } from './cities'

export interface Position {
  latitude: number
  longitude: number
}

export const cityGroups = ['一线城市', '新一线城市', '其他城市'] as const
type CityGroup = (typeof cityGroups)[number]

const table: Record<HotCityCode, [latitude: number, longitude: number, group: CityGroup]> = {
  '0101': [39.92, 116.46, '一线城市'],
  '0201': [31.23, 121.47, '一线城市'],
  '2001': [23.13, 113.26, '一线城市'],
  '2003': [22.54, 114.06, '一线城市'],
  '1801': [30.59, 114.31, '新一线城市'],
  '0301': [39.13, 117.2, '新一线城市'],
  '2701': [34.27, 108.95, '新一线城市'],
  '1101': [32.06, 118.79, '新一线城市'],
  '1201': [30.25, 120.17, '新一线城市'],
  '2301': [30.67, 104.07, '新一线城市'],
  '0401': [29.56, 106.55, '新一线城市'],
}
const entry = (city?: City) => city && lookUp(table, city.hotelCode)

/** Returns a city by its hotel code or area code, undefined for an unknown one. */
export const cityOf = (code: string): City | undefined =>
  cities.find((city) => city.hotelCode === code || city.areaCode === code)

/** Returns the position of a large city's centre, undefined for all other cities. */
export function centreOf(city?: City): Position | undefined {
  const row = entry(city)
  return row && { latitude: row[0], longitude: row[1] }
}

/**
 * Returns the group of a city: 一线城市, 新一线城市, or 其他城市 for small and unknown cities. Each group has its own
 * maximum price of a hotel night.
 */
export const groupOf = (city?: City): CityGroup => entry(city)?.[2] ?? '其他城市'

/** Returns the distance in metres between two positions. The result is accurate only for short distances. */
export function distance(a: Position, b: Position): number {
  const degree = 111_195
  const north = (a.latitude - b.latitude) * degree
  const east = (a.longitude - b.longitude) * degree * Math.cos((a.latitude * Math.PI) / 180)
  return Math.hypot(north, east)
}
