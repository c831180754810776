// The prices of tickets with taxes and insurance, before and after a change.
import { sum, yuan } from '#domain/amounts'
import { PassengerType } from '#domain/codes/flights'
import { insuranceNames } from '#domain/codes/insurance'
import type { Rech } from '#domain/records/flight'
import type { InsurancePolicySummary } from '#domain/records/insurance'
import type { PriceLineRecord } from '@/shared/business/insurance'
import { linesFor, priceLine, taxLine } from '@/widgets/prices/price-lines'

type Ticket = Pick<
  Rech['ticketChanges'][number],
  'type' | 'parPrice' | 'newParPrice' | 'airportTax' | 'fuelTax' | 'changeFee'
>
type Policy = Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>

/** The texts of the price lines on the booker's own page and on the approver's. `by` stands between price and count. */
const styles = {
  own: { by: 'X', adult: '机票价', child: '机票价' },
  approver: { by: ' X ', adult: '成人票', child: '儿童票' },
} as const

const policyLines = (policies: Policy[]): PriceLineRecord[] =>
  Object.entries(insuranceNames).flatMap(([type, label]) =>
    linesFor(
      policies.filter(({ insuranceType }) => insuranceType === type),
      ({ settlementPrice }) => settlementPrice,
      (price, count) => priceLine(label, price, count),
    ),
  )

/**
 * Returns the prices of tickets before and after a change, with price lines for fares, taxes and insurance. Until the
 * insurance `policies` of the tickets are loaded, the totals are "". `style` says on whose page the prices appear.
 */
export function packagePrices(tickets: Ticket[], policies?: Policy[], style: keyof typeof styles = 'own') {
  const { by, ...names } = styles[style]
  const pricesWith = (fare: 'parPrice' | 'newParPrice') => ({
    total: policies
      ? yuan(
          sum(
            ...tickets.flatMap((ticket) => [ticket[fare], ticket.airportTax, ticket.fuelTax]),
            ...policies.map(({ settlementPrice }) => settlementPrice),
          ),
        )
      : '',
    lines: [
      ...linesFor(
        tickets,
        (ticket) => [ticket.type === PassengerType.child ? names.child : names.adult, ticket[fare]] as const,
        ([label, price], count) => priceLine(label, price, count, by),
      ),
      ...linesFor(
        tickets,
        ({ airportTax, fuelTax }): [number, number] => [airportTax, fuelTax],
        (taxes, count) => taxLine('机建+燃油', taxes, count, by),
      ),
      ...policyLines(policies ?? []),
    ],
  })
  return {
    before: pricesWith('parPrice'),
    after: pricesWith('newParPrice'),
    /** the fee for the change, which isn't part of the totals */
    fee: yuan(sum(...tickets.map(({ changeFee }) => changeFee))),
  }
}
