// The lines of a price list. Each has a label, a calculation such as ￥800 X 2, and its result.
import { amountText, optionalText, sum, times, yuan } from '#domain/amounts'
import { PassengerType } from '#domain/codes/flights'
import type { FlightPassenger } from '#domain/records/flight'
import type { InsurancePolicySummary } from '#domain/records/insurance'
import { getInsuranceDetails, type PriceLineRecord } from '@/shared/business/insurance'

/** The sign between the price and the count: ￥800 X 2 or ￥800X2. */
type By = ' X ' | 'X'

/**
 * Returns the price line for `count` tickets or policies that cost `price` each: `priceLine('机票价', 800, 2)` returns
 * `{ label: '机票价', des: '￥800X2', money: '￥1600' }`. If the server has left out the price, `des` and `money` are "".
 */
export const priceLine = (label: string, price: number, count: number, by: By = 'X'): PriceLineRecord => ({
  label,
  des: optionalText`${yuan(price)}${by}${count}`,
  money: yuan(amountText(price) && times(price, count)),
})

/**
 * Returns the price line for the airport and fuel charges of `count` tickets: `taxLine('机建+燃油', [50, 20], 2)` returns
 * `{ label: '机建+燃油', des: '￥(50+20)X2', money: '￥140' }`. With `' X '` as `by`, `des` is (￥50 + ￥20) X 2. A missing
 * charge counts as 0.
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
 * Returns the price lines for tickets, insurance policies or fees. Items with the same price share a line:
 *
 *     linesFor(tickets, ({ fare }) => fare, (fare, count) => priceLine('机票价', fare, count))
 *
 * `line` creates the line for `count` items with the same price. If `priceOf` returns an array, such as a label and an
 * amount, only items with equal arrays share a line.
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
 * Returns the price lines for the tickets of an order: one for the adults and one for the children, if there are any,
 * and one for the airport and fuel charges. All adults of an order are booked in the same cabin, so the last adult's
 * fare and charges are used for all of them. Children pay half of this fare, and no charges. Without adults, all
 * amounts are ￥0.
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
 * Returns the insurance policies of a flight order, grouped by type of insurance. Refunded policies are included, since
 * they were paid too. Policies of one type cost the same, so the price of the last one is used for all of them.
 */
export function insuranceLines(
  policies: Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>[] = [],
) {
  const paid = policies.map((policy) => ({ ...policy, insState: '11' as const }))
  const { changeDetails, orderInsDetails } = getInsuranceDetails(paid, [])
  return {
    /** a price line for each type, such as `{ label: '航空意外险', des: '￥30X2', money: '￥60' }` */
    lines: changeDetails,
    /** the name and the code of each type, such as `{ label: '航空意外险', type: '1' }` */
    products: orderInsDetails,
  }
}
