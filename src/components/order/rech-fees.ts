// What changing tickets or giving them back costs: the question to the server, and its answer as amounts.
// It tells the fees of one ticket; they hold for all that are chosen.
import type { PriceLineRecord } from '@/shared'
import { getInsuranceDetails } from '@/shared/business/insurance'
import type { ChosenSegment, FlightOrder, FlightPassenger, RechFees } from '@/shared/records/flight'
import type { FlightRequests } from '@/shared/tables/flights'
import { sum, times } from '@/widgets/prices/amounts'
import { priceLine, taxLine } from '@/widgets/prices/price-lines'
import type { RechKind } from './rech-choice'

/** Whose fees are asked for, and the seat that they would change to. */
export interface Asked {
  order: FlightOrder
  chosen: FlightPassenger[]
  target?: ChosenSegment
  /** why a ticket is changed, once that is known */
  reason?: string
}

export interface Fees {
  /** of one ticket: the fee, and what is paid or given back */
  fee: number
  amount: number
}

/** The flight that a ticket is for now, with what was paid for it. */
function flightOf({ flightInfos }: FlightOrder, passenger: FlightPassenger) {
  const change = passenger.ticketChanges?.[0]
  const isChanged = change?.changeState === '22'
  const flight = isChanged ? change.flightInfo : flightInfos[0]
  const { airportTax: arf, fuelTax: tof } = isChanged ? change : passenger
  return {
    parPrice: isChanged ? change.newParPrice : passenger.parPrice,
    settlePrice: isChanged ? change.newSettlePrice : passenger.settlePrice,
    arf,
    tof,
    ...(flight && {
      deptAirportCode: flight.depCode,
      arriAirportCode: flight.arrCode,
      deptCity: flight.depName,
      arriCity: flight.arrName,
      deptDate: flight.depDate,
      deptTime: flight.depTime,
      flightNum: flight.flightNo,
      cabin: flight.seatClass,
      discount: flight.seatDiscount,
      cabinType: flight.seatClass,
    }),
  }
}

export function feeRequest(
  kind: RechKind,
  { order, chosen, target, reason }: Asked,
): FlightRequests['flyRechCount'] {
  const last = chosen.at(-1)
  const flightInfo = last ? flightOf(order, last) : {}
  const { arf, tof } = flightInfo as Partial<ReturnType<typeof flightOf>>
  return {
    orderId: order.orderNo,
    operType: kind === 'change' ? '1' : '2',
    ticketNum: chosen.map(({ ticketNo }) => ticketNo).join(','),
    ...(reason && { code: reason }),
    flightInfo,
    newFlightInfo: {
      arf,
      tof,
      ...(target && {
        flightNum: target.flightNum,
        dpt: target.dpt,
        arr: target.arr,
        dptDate: target.deptDate,
        deptTime: target.dptTime,
        barePrice: target.parPrice,
        cabin: target.cabin,
      }),
    },
  }
}

/** Nothing when the server doesn't know: it tells that by the number 0, and an amount of nothing by the text. */
export function feesOf(kind: RechKind, answer: RechFees = {}): Fees | undefined {
  const { changeFee, payAmount, returnFee, returnAmount } = answer
  const [fee, amount] = kind === 'change' ? [changeFee, payAmount] : [returnFee, returnAmount]
  return fee || amount ? { fee: Number(fee ?? 0), amount: Number(amount ?? 0) } : undefined
}

/** The tickets as they are now: the last one's fare and taxes hold for all, and each passenger's first policy. */
function ticketsOf({ order, chosen }: Asked) {
  const last = chosen.at(-1)
  const change = last?.ticketChanges?.[0]
  const isChanged = change?.rechs?.[0]?.rechState === '22'
  const { parPrice = 0, airportTax = 0, fuelTax = 0 } = last ?? {}
  const policies = order.insuranceInfo?.insuranceDetails ?? []
  const insured = chosen.flatMap(
    ({ identityNo }) => policies.find(({ certCode }) => certCode === identityNo) ?? [],
  )
  return {
    count: chosen.length,
    isChanged,
    fare: isChanged ? change.newParPrice : parPrice,
    taxes: [airportTax, fuelTax] as [number, number],
    insurance: getInsuranceDetails(insured, []),
  }
}

const yuan = (amount: number) => `￥${amount}`

/** What the dialog about a change shows, and the two fares that decide whether it is possible. */
export function changePrices(asked: Asked, fees: Fees | undefined) {
  const { count, fare, taxes, insurance } = ticketsOf(asked)
  const newFare = times(asked.target?.parPrice, count)
  const current = yuan(newFare)
  if (!fees) return { current, items: [] as PriceLineRecord[] }
  return {
    current,
    items: [priceLine('机票价', fare, count), taxLine('机建+燃油', taxes, count), ...insurance.changeDetails],
    origial: yuan(sum(times(sum(fare, ...taxes), count), insurance.changeCount)),
    change: yuan(times(fees.fee, count)),
    totalprice: yuan(fees.fee < 0 ? 0 : times(fees.amount, count)),
    isCheaper: fees.amount < 0 || newFare < times(fare, count),
  }
}

/** The lines of a refund, and what is given back in the end. */
export function refundPrices(asked: Asked, fees: Fees | undefined) {
  const { count, isChanged, fare, taxes, insurance } = ticketsOf(asked)
  // While the fees aren't known, nobody is told that he gets nothing back.
  if (!fees || !count) return { lines: [] as PriceLineRecord[], total: count ? '' : yuan(0) }
  const label = `${isChanged ? '改签后的' : '原'}机票价格(含机建+燃油)`
  return {
    lines: [
      priceLine(label, sum(fare, ...taxes), count),
      ...insurance.refundInsDetails,
      priceLine('退票费', fees.fee, count),
    ],
    total: yuan(times(fees.amount, count)),
  }
}
