// What tickets cost with their taxes and insurance, before a change and after it.
import { sum, times } from '@/rules/amounts'
import { priceLine, taxLine } from '@/rules/price-lines'
import type { PriceLineRecord } from '@/shared'
import type { Rech } from '@/shared/records/flight'

type Ticket = Pick<
  Rech['ticketChanges'][number],
  'parPrice' | 'newParPrice' | 'airportTax' | 'fuelTax' | 'changeFee'
>

export interface Insured {
  lines: PriceLineRecord[]
  total: number
}

/** The approver's page leaves blanks around the X. The totals wait for the insurance. */
export function packagePrices(ticket: Ticket, count: number, insured?: Insured, by: ' X ' | 'X' = 'X') {
  const { parPrice, newParPrice, airportTax, fuelTax, changeFee } = ticket
  const taxes = taxLine('机建+燃油', [airportTax, fuelTax], count, by)
  const whole = (fare: number) => ({
    total: insured ? `￥${sum(times(sum(fare, airportTax, fuelTax), count), insured.total)}` : '',
    lines: [priceLine(by === 'X' ? '机票价' : '成人票', fare, count, by), taxes, ...(insured?.lines ?? [])],
  })
  return { before: whole(parPrice), after: whole(newParPrice), fee: `￥${times(changeFee, count)}` }
}
