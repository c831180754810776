import { expect, test } from 'vitest'
import type { Airport } from '#domain/records/flight'
import { airportsFor } from '@/components/order/airports'
import { cityAt } from '@/widgets/cities/cities'

const cities = ['湖北城市', '北海市', '吉林市', '北京市', '南京市', '海南州'].map((cityName) => ({
  cityName,
  cityCode: cityName,
}))

test.for([
  ['北京市', '北京市'],
  ['北京', '北京市', 'a name without its suffix'],
  ['南京城', '南京市'],
  ['海南藏族自治州', undefined],
  ['海南岛', '海南州', 'a part of the name'],
  ['北', undefined],
  ['', undefined],
  [undefined, undefined],
])('the city of a phone in %s is %s', ([location, city]) => {
  expect(cityAt(cities, location)?.cityName).toBe(city)
})

const airports = (provinceName: string, cityName: string, ...names: string[]) =>
  names.map((name) => ({
    provinceName,
    cityName,
    cityCode: cityName,
    airportCode: name,
    airportShortName: `${name}机场`,
    airportName: `${cityName}${name}国际机场`,
  })) as Airport[]
const airportGroups = [
  airports('上海', '上海', '虹桥', '浦东'),
  airports('吉林', '长春', '龙嘉'),
  airports('吉林', '吉林', '二台子'),
  airports('吉林', '延吉', '朝阳川', '海兰'),
  [{ cityCode: 'XXX', cityName: '通化', airportCode: 'XXX', airportName: null } as unknown as Airport],
]

test.for([
  ['上', ['城市 上海（所有机场） > 虹桥 浦东']],
  ['长春', ['城市 长春（所有机场）']],
  // The province is shown once, and the city with the same name is listed as a city.
  ['吉林', ['省份 吉林（所有机场） > 龙嘉', '城市 吉林（所有机场）', '省份 （所有机场） > 朝阳川 海兰']],
  ['浦东国际', ['机场 上海浦东机场']],
  ['浦东机场', ['机场 上海浦东机场']],
  ['上海浦东机场', ['机场 上海浦东机场']],
  ['国际', ['机场 上海浦东机场', '机场 长春龙嘉机场', '机场 吉林二台子机场', '机场 延吉海兰机场']],
  ['吉林省', []],
] as const)('the airport search finds by %s', ([text, expected]) => {
  const results = airportsFor(airportGroups, text).map(({ kind, cityName, airportStyle, airports }) =>
    [`${kind} ${cityName}${airportStyle}`, airports.map((one) => one.airportCode).join(' ')]
      .filter(Boolean)
      .join(' > '),
  )
  expect(results).toEqual(expected)
})
