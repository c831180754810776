// What changing tickets or giving them back costs: the questions to the server, and its answers as amounts.
import { sum, times } from '@/rules/amounts'
import type { PriceLineRecord } from '@/shared'
import { getInsuranceDetails } from '@/shared/business/insurance'
import { PassengerType, RechType, type RechKind } from '@/shared/codes/flights'
import { PolicyState } from '@/shared/codes/insurance'
import type { SentWith } from '@/shared/operations'
import type { ChosenSegment, FlightPassenger, RechFees, WholeFlightOrder } from '@/shared/records/flight'
import { yuan } from '@/shared/utils/amounts'
import { linesFor, priceLine, taxLine } from '@/widgets/prices/price-lines'
import { completedChange } from './tickets'

/** Whose fees are asked for, and the seat that they would change to. */
export interface FeeQuery {
  order: WholeFlightOrder
  chosen: FlightPassenger[]
  target?: ChosenSegment
  /** why a ticket is changed, once that is known */
  reason?: string
}

/** Of one ticket: the fee, and what is paid or given back. */
interface Fee {
  fee: number
  amount: number
}

/** Of each chosen ticket, by its number. */
export type Fees = Record<string, Fee>

type FeeRequest = SentWith<'flyRechCount'>

/** The flight that a ticket is for now, with what was paid for it. */
function flightOf({ flightInfos }: WholeFlightOrder, passenger: FlightPassenger): FeeRequest['flightInfo'] {
  const change = completedChange(passenger)
  const flight = change ? change.flightInfo : flightInfos[0]
  const { airportTax: arf, fuelTax: tof } = change ?? passenger
  return {
    parPrice: change ? change.newParPrice : passenger.parPrice,
    settlePrice: change ? change.newSettlePrice : passenger.settlePrice,
    arf,
    tof,
    deptAirportCode: flight?.depCode,
    arriAirportCode: flight?.arrCode,
    deptCity: flight?.depName,
    arriCity: flight?.arrName,
    deptDate: flight?.depDate,
    deptTime: flight?.depTime,
    flightNum: flight?.flightNo,
    cabin: flight?.seatClass,
    discount: flight?.seatDiscount,
    cabinType: flight?.seatClass,
  }
}

function feeRequest(kind: RechKind, { order, chosen, target, reason }: FeeQuery): FeeRequest {
  const last = chosen.at(-1)
  const flightInfo = last ? flightOf(order, last) : {}
  const { arf, tof } = flightInfo
  return {
    orderId: order.orderNo,
    operType: RechType[kind],
    ticketNum: chosen.map(({ ticketNo }) => ticketNo).join(','),
    code: reason || undefined,
    flightInfo,
    newFlightInfo: {
      arf,
      tof,
      flightNum: target?.flightNum,
      dpt: target?.dpt,
      arr: target?.arr,
      dptDate: target?.deptDate,
      deptTime: target?.dptTime,
      barePrice: target?.parPrice,
      cabin: target?.cabin,
    },
  }
}

/** Nothing unless the server knows both: what it leaves out isn't free. */
export function feeOf(kind: RechKind, answer?: RechFees): Fee | undefined {
  const { changeFee, payAmount, returnFee, returnAmount } = answer ?? {}
  const [fee, amount] = kind === 'change' ? [changeFee, payAmount] : [returnFee, returnAmount]
  return fee === undefined || amount === undefined ? undefined : { fee: Number(fee), amount: Number(amount) }
}

/** A passenger's insurance that hasn't been given back. */
const policiesOf = ({ insuranceInfo }: WholeFlightOrder, { identityNo }: FlightPassenger) =>
  (insuranceInfo?.insuranceDetails ?? []).filter(
    ({ certCode, insState }) => certCode === identityNo && insState !== PolicyState.refunded,
  )

/** The server tells the fees of one ticket. They hold for others of the same price, but not for a child's. */
function alike({ order, chosen }: FeeQuery): FlightPassenger[][] {
  const groups = new Map<string, FlightPassenger[]>()
  for (const passenger of chosen) {
    const policies = policiesOf(order, passenger).map(({ insState, settlementPrice }) => [
      insState,
      settlementPrice,
    ])
    const worth = JSON.stringify([passenger.type, flightOf(order, passenger), policies])
    groups.set(worth, [...(groups.get(worth) ?? []), passenger])
  }
  return groups.size ? [...groups.values()] : [[]]
}

type Ask = (request: SentWith<'flyRechCount'>) => Promise<{ data?: RechFees } | undefined>

/** The fees of all chosen tickets; nothing unless all of them are known. */
export async function loadFees(kind: RechKind, asked: FeeQuery, ask: Ask): Promise<Fees | undefined> {
  const groups = await Promise.all(
    alike(asked).map(async (chosen) => {
      const fee = feeOf(kind, (await ask(feeRequest(kind, { ...asked, chosen })))?.data)
      return fee && chosen.map(({ ticketNo }): [string, Fee] => [ticketNo, fee])
    }),
  )
  const known = groups.flatMap((group) => group ?? [])
  return groups.every(Boolean) ? Object.fromEntries(known) : undefined
}

/** What all fees come to. */
export const feeTotal = (fees: Fees): number => sum(...Object.values(fees).map(({ fee }) => fee))

/** The tickets as they are now, and their insurance. */
function ticketsOf({ order, chosen, target }: FeeQuery) {
  const policies = chosen.flatMap((passenger) => policiesOf(order, passenger))
  return {
    insurance: getInsuranceDetails(policies, []),
    tickets: chosen.map((passenger) => {
      const { type, parPrice = 0, airportTax = 0, fuelTax = 0 } = passenger
      const change = completedChange(passenger)
      const fare = change ? change.newParPrice : parPrice
      const taxes: [number, number] = [airportTax, fuelTax]
      // Children fly at half the fare.
      const newFare = times(target?.parPrice, type === PassengerType.child ? 0.5 : 1)
      return { isChanged: !!change, fare, taxes, whole: sum(fare, ...taxes), newFare }
    }),
  }
}

/** What the dialog about a change shows, and the fares that decide whether it is possible. */
export function changePrices(asked: FeeQuery, fees: Fees | undefined) {
  const { tickets, insurance } = ticketsOf(asked)
  const current = yuan(sum(...tickets.map(({ newFare }) => newFare)))
  if (!fees) return { current, items: [] as PriceLineRecord[] }
  const told = Object.values(fees)
  const fee = feeTotal(fees)
  return {
    current,
    items: [
      ...linesFor(
        tickets,
        ({ fare }) => fare,
        (fare, count) => priceLine('机票价', fare, count),
      ),
      ...linesFor(
        tickets,
        ({ taxes }) => taxes,
        (taxes, count) => taxLine('机建+燃油', taxes, count),
      ),
      ...insurance.changeDetails,
    ],
    origial: yuan(sum(...tickets.map(({ whole }) => whole), insurance.changeCount)),
    change: yuan(fee),
    totalprice: yuan(fee < 0 ? 0 : sum(...told.map(({ amount }) => amount))),
    isCheaper: told.some(({ amount }) => amount < 0) || tickets.some(({ fare, newFare }) => newFare < fare),
  }
}

/** The lines of a refund, and what is given back in the end. */
export function refundPrices(asked: FeeQuery, fees: Fees | undefined) {
  const { tickets, insurance } = ticketsOf(asked)
  // While the fees aren't known, nobody is told that he gets nothing back.
  if (!fees || !tickets.length)
    return { lines: [] as PriceLineRecord[], total: tickets.length ? '' : yuan(0) }
  const told = Object.values(fees)
  // Once the flight has left its insurance isn't given back with the ticket.
  const premium = sum(
    ...told.flatMap(({ fee, amount }) => [fee, amount]),
    ...tickets.map(({ whole }) => -whole),
  )
  const label = `${tickets.some(({ isChanged }) => isChanged) ? '改签后的' : '原'}机票价格(含机建+燃油)`
  return {
    lines: [
      ...linesFor(
        tickets,
        ({ whole }) => whole,
        (whole, count) => priceLine(label, whole, count),
      ),
      ...(premium > 0 ? insurance.refundInsDetails : []),
      ...linesFor(
        told,
        ({ fee }) => fee,
        (fee, count) => priceLine('退票费', fee, count),
      ),
    ],
    total: yuan(sum(...told.map(({ amount }) => amount))),
  }
}
