// The lines of a price list: what is paid for, how its amount is made up, and the amount itself. The pages write the
// same sums a little differently; what differs stands in the call.
import { sum, times } from '@/rules/amounts'
import type { PriceLineRecord } from '@/shared'
import { getInsuranceDetails } from '@/shared/business/insurance'
import { PassengerType } from '@/shared/codes/flights'
import type { FlightPassenger } from '@/shared/records/flight'
import type { InsurancePolicySummary } from '@/shared/records/insurance'
import { amountText, optionalText, yuan } from '@/shared/utils/amounts'

/** What stands between price and count: ￥800 X 2 for the tickets of an order, ￥30X2 elsewhere. */
type By = ' X ' | 'X'

/** A price that the server leaves out is left out with its amount. */
export const priceLine = (label: string, price: number, count: number, by: By = 'X'): PriceLineRecord => ({
  label,
  des: optionalText`${yuan(price)}${by}${count}`,
  money: yuan(amountText(price) && times(price, count)),
})

/** Airport charge and fuel charge: (￥50 + ￥0) X 2 on orders, ￥(50+0)X2 on changes. */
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

/** A line for each different price of some tickets, with how many have it. */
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
  return Array.from(groups.values(), (alike) => line(alike[0]!, alike.length))
}

type Fare = Pick<FlightPassenger, 'type' | 'parPrice' | 'airportTax' | 'fuelTax'>

/** The tickets of an order: the last adult's fare counts for all, children pay half of it and no taxes. */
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

/** The insurance of an order: a price line for each product, and its name with its kind. What was given back later was paid all the same. */
export function insuranceLines(
  policies: Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>[] = [],
) {
  const paid = policies.map((policy) => ({ ...policy, insState: '11' as const }))
  const { changeDetails, orderInsDetails } = getInsuranceDetails(paid, [])
  return { lines: changeDetails, products: orderInsDetails }
}
