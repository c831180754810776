// The price lists of orders, to the cent.
import { expect, test } from 'vitest'
import { sum } from '#domain/amounts'
import { insuranceLines, priceLine, taxLine, ticketLines } from '../../src/widgets/prices/price-lines'

const adult = { type: '0', parPrice: 1000, airportTax: 50, fuelTax: 0 } as const
const child = { ...adult, type: '1', parPrice: 500 } as const
const policy = (insuranceType: '1' | '6' | '7', settlementPrice: number) => ({
  insuranceType,
  settlementPrice,
})

test.for([
  {
    name: 'two adults and a child',
    lines: ticketLines([adult, child, adult]),
    texts: ['成人票 ￥1000 X 2 ￥2000', '儿童票 ￥500 X 1 ￥500', '机建+燃油 (￥50 + ￥0) X 2 ￥100'],
  },
  {
    name: 'adults at the price of the last one',
    lines: ticketLines(
      [adult, { ...adult, parPrice: 815.1, airportTax: 0.1, fuelTax: 0.2 }, child],
      '儿童票票',
    ),
    texts: [
      '成人票 ￥815.1 X 2 ￥1630.2',
      '儿童票票 ￥407.55 X 1 ￥407.55',
      '机建+燃油 (￥0.1 + ￥0.2) X 2 ￥0.6',
    ],
  },
  {
    name: 'a child alone, for whom no fare is known',
    lines: ticketLines([child]),
    texts: ['儿童票 ￥0 X 1 ￥0', '机建+燃油 (￥0 + ￥0) X 0 ￥0'],
  },
  {
    name: 'insurance grouped by product, at the last price',
    lines: insuranceLines([policy('6', 20), policy('1', 30), policy('1', 29.9)]).lines,
    texts: ['航空意外险 ￥29.9X2 ￥59.8', '航空延误险 ￥20X1 ￥20'],
  },
  {
    name: 'changes, without spaces',
    lines: [priceLine('机票价', 800, 2), taxLine('机建+燃油', [50, 0], 2)],
    texts: ['机票价 ￥800X2 ￥1600', '机建+燃油 ￥(50+0)X2 ￥100'],
  },
  {
    name: 'a missing price, which gives no amount',
    lines: [priceLine('机票价', undefined!, 2), priceLine('机票价', 0, 2)],
    texts: ['机票价  ', '机票价 ￥0X2 ￥0'],
  },
])('$name', ({ lines, texts }) => {
  expect(lines.map(({ label, des, money }) => `${label} ${des} ${money}`)).toEqual(texts)
})

test('amounts are added to the cent, as texts and as numbers', () => {
  expect(sum(0.1, 0.2)).toBe(0.3)
  expect(sum('1250.10', 0.2, undefined)).toBe(1250.3)
})
