// What the price lists of orders say, to the cent.
import { expect, test } from 'vitest'
import { sum } from '../../src/rules/amounts'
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
    told: ['成人票 ￥1000 X 2 ￥2000', '儿童票 ￥500 X 1 ￥500', '机建+燃油 (￥50 + ￥0) X 2 ￥100'],
  },
  {
    name: 'the last adult counts, in whole cents',
    lines: ticketLines(
      [adult, { ...adult, parPrice: 815.1, airportTax: 0.1, fuelTax: 0.2 }, child],
      '儿童票票',
    ),
    told: [
      '成人票 ￥815.1 X 2 ￥1630.2',
      '儿童票票 ￥407.55 X 1 ￥407.55',
      '机建+燃油 (￥0.1 + ￥0.2) X 2 ￥0.6',
    ],
  },
  {
    name: 'a child alone has no fare to be told',
    lines: ticketLines([child]),
    told: ['儿童票 ￥0 X 1 ￥0', '机建+燃油 (￥0 + ￥0) X 0 ￥0'],
  },
  {
    name: 'insurance by its kind, at the last price',
    lines: insuranceLines([policy('6', 20), policy('1', 30), policy('1', 29.9)]).lines,
    told: ['航空意外险 ￥29.9X2 ￥59.8', '航空延误险 ￥20X1 ￥20'],
  },
  {
    name: 'changes leave no blanks',
    lines: [priceLine('机票价', 800, 2), taxLine('机建+燃油', [50, 0], 2)],
    told: ['机票价 ￥800X2 ￥1600', '机建+燃油 ￥(50+0)X2 ￥100'],
  },
  {
    name: 'a price that nobody has told makes no amount',
    lines: [priceLine('机票价', undefined!, 2), priceLine('机票价', 0, 2)],
    told: ['机票价  ', '机票价 ￥0X2 ￥0'],
  },
])('$name', ({ lines, told }) => {
  expect(lines.map(({ label, des, money }) => `${label} ${des} ${money}`)).toEqual(told)
})

test('amounts add up to the cent, whatever form they arrive in', () => {
  expect(sum(0.1, 0.2)).toBe(0.3)
  expect(sum('1250.10', 0.2, undefined)).toBe(1250.3)
})
