// The discount on a restaurant bill, and the request of the restaurant search.
import { expect, test } from 'vitest'
import type { Restaurant } from '#domain/records/meal'
import { amountsOf, discountLabel, shareOf } from '../../src/components/meal/discounts'
import { phoneNumbersOf, shopQuery, type ShopSearch } from '../../src/components/meal/search'

test.for<[rate: number | string | undefined, bill: number, label: string, paid: string, off: string]>([
  [0.85, 10, '8.5折', '8.50', '1.50'],
  ['0.85', 12.5, '8.5折', '10.63', '1.88'],
  [0.5, 2.01, '5折', '1.00', '1.00'],
  [0.5, 0.25, '5折', '0.13', '0.13'],
  [0.66, 100, '6.6折', '66.00', '34.00'],
  [0.95, 1, '9.5折', '0.95', '0.05'],
  ...[undefined, '', 0, 1, 1.2].map((rate): [typeof rate, number, string, string, string] => [
    rate,
    12,
    '',
    '12.00',
    '0.00',
  ]),
])('the rate %s for a bill of ￥%s', ([rate, bill, label, paid, off]) => {
  expect(discountLabel(rate)).toBe(label)
  expect(amountsOf(bill, shareOf(rate))).toEqual({ actualMoney: paid, discountMoney: off })
})

test('the search sends the location of the phone while the distance matters', () => {
  const here = { lat: 39.9, lon: 116.4, city: '北京' }
  const position = { latitude: 39.9, longitude: 116.4 }
  const cases: [Partial<ShopSearch>, sent: object][] = [
    [{}, {}],
    [{ meter: 1000 }, position],
    [{ meter: 1000, orderBy: 2 }, position],
    [{ meter: '', orderBy: 2 }, {}],
    [{ orderBy: 1 }, position],
  ]
  for (const [chosen, sent] of cases) {
    const search = { areaCode: '110100', ...chosen }
    expect(shopQuery(search, here, 2)).toEqual({ ...search, ...sent, page: 2, limit: 10 })
    expect(shopQuery(search, undefined, 1).latitude).toBeUndefined()
  }
})

test('a shop has a link for each phone number that it has', () => {
  const links = (serviceTel: string, serviceMobile: string) =>
    phoneNumbersOf({ serviceTel, serviceMobile } as Restaurant)
  expect([links('010-1', '138'), links('-', '138'), links('', '-')]).toEqual([['010-1', '138'], ['138'], []])
})
