import type { CityRecord } from '../records/shared'

const hot = [
  { cityName: '北京', area: '110100', hotel: '0101' },
  { cityName: '上海', area: '310100', hotel: '0201' },
  { cityName: '广州', area: '440100', hotel: '2001' },
  { cityName: '深圳', area: '440300', hotel: '2003' },
  { cityName: '武汉', area: '420100', hotel: '1801' },
  { cityName: '天津', area: '120100', hotel: '0301' },
  { cityName: '西安', area: '610100', hotel: '2701' },
  { cityName: '南京', area: '320100', hotel: '1101' },
  { cityName: '杭州', area: '330100', hotel: '1201' },
  { cityName: '成都', area: '510100', hotel: '2301' },
  { cityName: '重庆', area: '500100', hotel: '0401' },
] as const
/** The hotel service's code of a popular city. */
export type HotCityCode = (typeof hot)[number]['hotel']

/**
 * Returns the popular cities that the city pickers show first. `cityCode` is the official code of the area (110100) for
 * 'area', and the hotel service's own code (0101) for 'hotel'.
 */
export const hotCities = (codes: 'area' | 'hotel'): CityRecord[] =>
  hot.map((city) => ({ cityName: city.cityName, cityCode: city[codes] }))
