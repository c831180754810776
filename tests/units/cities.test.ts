import { expect, test } from 'vitest'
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
])('a phone in %s is in %s', ([place, city]) => {
  expect(cityAt(cities, place)?.cityName).toBe(city)
})
