// The lines of a price list. Each has a label, a calculation and its result. Pages choose how the calculation is
// written.
import { sum, times } from '@/rules/amounts'
import type { PriceLineRecord } from '@/shared'
import { getInsuranceDetails } from '@/shared/business/insurance'
import { PassengerType } from '@/shared/codes/flights'
import type { FlightPassenger } from '@/shared/records/flight'
import type { InsurancePolicySummary } from '@/shared/records/insurance'
import { amountText, optionalText, yuan } from '@/shared/utils/amounts'

/** The sign between price and count: ￥800 X 2 for the tickets of an order, ￥30X2 elsewhere. */
type By = ' X ' | 'X'

/**
 * Returns the price line for `count` tickets or policies of the same price. Calculation and result are `""` if the
 * server has left out the price.
 */
export const priceLine = (label: string, price: number, count: number, by: By = 'X'): PriceLineRecord => ({
  label,
  des: optionalText`${yuan(price)}${by}${count}`,
  money: yuan(amountText(price) && times(price, count)),
})

/**
 * Returns the price line for the airport and fuel charges of `count` tickets. `by` chooses how the calculation is
 * written: (￥50 + ￥0) X 2 on orders, ￥(50+0)X2 on changes.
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
 * Returns one line for each different price among the tickets: `line` gets the price, and the number of tickets that
 * have it.
 */
export function linesFor<Ticket, Price>(
  tickets: Ticket[],
  priceOf: (ticket: Ticket) => Price,
  line: (price: Price, count: number) => PriceLineRecord,
): PriceLineRecord[] {
  const groups = new Map<string, Price[]>()
  for (const price of tickets.map(priceOf)) {
    const key = JSON.stringify(price)
    groups.set(key, [...(groups.get(key) ?? []), price])
  }
  return Array.from(groups.values(), (prices) => line(prices[0]!, prices.length))
}

type Fare = Pick<FlightPassenger, 'type' | 'parPrice' | 'airportTax' | 'fuelTax'>

/**
 * Returns the price lines for the tickets of an order, and their taxes. The last adult's fare counts for all: children
 * pay half, and no taxes.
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
 * Returns a price line for each insurance product of an order (`lines`), and its name and type (`products`). Policies
 * that were refunded later count too, since they were paid.
 */
export function insuranceLines(
  policies: Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>[] = [],
) {
  const paid = policies.map((policy) => ({ ...policy, insState: '11' as const }))
  const { changeDetails, orderInsDetails } = getInsuranceDetails(paid, [])
  return { lines: changeDetails, products: orderInsDetails }
}
