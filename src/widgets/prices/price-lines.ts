// The lines of a price list. Each has a label, a calculation such as ￥800 X 2, and its result.
import { sum, times } from '@/rules/amounts'
import type { PriceLineRecord } from '@/shared'
import { getInsuranceDetails } from '@/shared/business/insurance'
import { PassengerType } from '@/shared/codes/flights'
import type { FlightPassenger } from '@/shared/records/flight'
import type { InsurancePolicySummary } from '@/shared/records/insurance'
import { amountText, optionalText, yuan } from '@/shared/utils/amounts'

/** The sign between price and count, with or without spaces: ￥800 X 2 or ￥800X2. */
type By = ' X ' | 'X'

/**
 * Returns the price line for `count` tickets or policies that cost `price` each: `des` is the calculation, ￥800X2, and
 * `money` the result, ￥1600. Both are `""` if the server has left out the price.
 */
export const priceLine = (label: string, price: number, count: number, by: By = 'X'): PriceLineRecord => ({
  label,
  des: optionalText`${yuan(price)}${by}${count}`,
  money: yuan(amountText(price) && times(price, count)),
})

/**
 * Returns the price line for the airport and fuel charges of `count` tickets. `des` is the calculation: ￥(50+0)X2, or
 * (￥50 + ￥0) X 2 if `by` is `' X '`. `money` is the result: ￥100. A missing charge counts as 0.
 */
export const taxLine = (
  label: string,
  [airport, fuel]: [airport: number, fuel: number],
  count: number,
  by: By = 'X',
): PriceLineRecord => ({
  label,
  des:
    by === 'X'
      ? `￥(${sum(airport)}+${sum(fuel)})X${count}`
      : `(${yuan(sum(airport))} + ${yuan(sum(fuel))}) X ${count}`,
  money: yuan(times(sum(airport, fuel), count)),
})

/**
 * Groups tickets, insurance policies or fees by price, and returns one price line for each group. `priceOf` returns the
 * price of an item. It can be an array, such as a label and an amount: the items of a group then share both. `line`
 * creates the price line from the price and the number of items.
 */
export function linesFor<Item, Price>(
  items: Item[],
  priceOf: (item: Item) => Price,
  line: (price: Price, count: number) => PriceLineRecord,
): PriceLineRecord[] {
  const groups = new Map<string, Price[]>()
  for (const price of items.map(priceOf)) {
    const key = JSON.stringify(price)
    groups.set(key, [...(groups.get(key) ?? []), price])
  }
  return Array.from(groups.values(), (prices) => line(prices[0]!, prices.length))
}

type Fare = Pick<FlightPassenger, 'type' | 'parPrice' | 'airportTax' | 'fuelTax'>

/**
 * Returns the price lines for the tickets of an order, followed by a line for their taxes. All adults have the fare and
 * taxes of the last adult in `passengers`. Children pay half the fare, and no taxes. Without an adult, all prices are
 * ￥0.
 */
export function ticketLines(passengers: Fare[], childLabel = '儿童票'): PriceLineRecord[] {
  const adults = passengers.filter(({ type }) => type === PassengerType.adult)
  const children = passengers.filter(({ type }) => type === PassengerType.child).length
  const { parPrice = 0, airportTax = 0, fuelTax = 0 } = adults.at(-1) ?? {}
  return [
    ...(adults.length ? [priceLine('成人票', parPrice, adults.length, ' X ')] : []),
    ...(children ? [priceLine(childLabel, times(parPrice, 0.5), children, ' X ')] : []),
    taxLine('机建+燃油', [airportTax, fuelTax], adults.length, ' X '),
  ]
}

/**
 * Returns the insurance of an order: `lines` has a price line for each insurance product, and `products` the name and
 * type of each. Refunded policies are included, since they were paid too.
 */
export function insuranceLines(
  policies: Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>[] = [],
) {
  const paid = policies.map((policy) => ({ ...policy, insState: '11' as const }))
  const { changeDetails, orderInsDetails } = getInsuranceDetails(paid, [])
  return { lines: changeDetails, products: orderInsDetails }
}
