// What tickets cost with their taxes and insurance, before a change and after it. Each counts with its own figures: a
// child's are not those of an adult.
import { sum } from '@/rules/amounts'
import type { PriceLineRecord } from '@/shared'
import { PassengerType } from '@/shared/codes/flights'
import { insuranceNames } from '@/shared/codes/insurance'
import type { Rech } from '@/shared/records/flight'
import type { InsurancePolicySummary } from '@/shared/records/insurance'
import { yuan } from '@/shared/utils/amounts'
import { linesFor, priceLine, taxLine } from '@/widgets/prices/price-lines'

type Ticket = Pick<
  Rech['ticketChanges'][number],
  'type' | 'parPrice' | 'newParPrice' | 'airportTax' | 'fuelTax' | 'changeFee'
>
type Policy = Pick<InsurancePolicySummary, 'insuranceType' | 'settlementPrice'>

/** How the fares are called and written: the approver's page has blanks around the X, and tells a child's ticket apart. */
const manners = {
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

/** The totals wait for the policies of all tickets. */
export function packagePrices(tickets: Ticket[], policies?: Policy[], manner: keyof typeof manners = 'own') {
  const { by, ...names } = manners[manner]
  const whole = (fare: 'parPrice' | 'newParPrice') => ({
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
    before: whole('parPrice'),
    after: whole('newParPrice'),
    fee: yuan(sum(...tickets.map(({ changeFee }) => changeFee))),
  }
}
