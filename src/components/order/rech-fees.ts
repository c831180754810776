// Loads the fees for changing or refunding tickets (`rech` in the API), and builds the price lists that contain them.
import { sum, times, yuan } from '#domain/amounts'
import { PassengerType, RechType, type RechKind } from '#domain/codes/flights'
import { PolicyState } from '#domain/codes/insurance'
import type { RequestOf } from '#domain/operations'
import type { FlightPassenger, RechFees, WholeFlightOrder } from '#domain/records/flight'
import type { ChosenSegment } from '@/between-pages/flights'
import { getInsuranceDetails, type PriceLineRecord } from '@/shared/business/insurance'
import { linesFor, priceLine, taxLine } from '@/widgets/prices/price-lines'
import { completedChange } from './tickets'

/** The change or refund whose fees are to be loaded. */
export interface FeeQuery {
  order: WholeFlightOrder
  /** the passengers whose tickets are changed or refunded */
  chosen: FlightPassenger[]
  /** the new flight and cabin; missing for a refund, and until the user has chosen them */
  target?: ChosenSegment
  /** the user's reason for the change */
  reason?: string
}

interface Fee {
  fee: number
  /** what the user pays for a change, or gets back for a refund */
  amount: number
}

/** The fees of the chosen tickets, by ticket number. */
export type Fees = Record<string, Fee>

type FeeRequest = RequestOf<'flyRechCount'>

/** Returns the flight for which a ticket is valid now, with the price that was paid for the ticket. */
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

/** Returns the fee and the amount from the response to `flyRechCount`; undefined if one of them is missing. */
export function feeOf(kind: RechKind, amounts?: RechFees): Fee | undefined {
  const { changeFee, payAmount, returnFee, returnAmount } = amounts ?? {}
  const [fee, amount] = kind === 'change' ? [changeFee, payAmount] : [returnFee, returnAmount]
  return fee === undefined || amount === undefined ? undefined : { fee: Number(fee), amount: Number(amount) }
}

const policiesOf = ({ insuranceInfo }: WholeFlightOrder, { identityNo }: FlightPassenger) =>
  (insuranceInfo?.insuranceDetails ?? []).filter(
    ({ certCode, insState }) => certCode === identityNo && insState !== PolicyState.refunded,
  )

/** Groups the chosen passengers whose fee is the same. If nobody is chosen, returns one empty group: see `loadFees`. */
function groupByPrice({ order, chosen }: FeeQuery): FlightPassenger[][] {
  const groups = new Map<string, FlightPassenger[]>()
  for (const passenger of chosen) {
    const policies = policiesOf(order, passenger).map(({ insState, settlementPrice }) => [
      insState,
      settlementPrice,
    ])
    const price = JSON.stringify([passenger.type, flightOf(order, passenger), policies])
    groups.set(price, [...(groups.get(price) ?? []), passenger])
  }
  return groups.size ? [...groups.values()] : [[]]
}

/** Sends the request `flyRechCount`, and resolves to the `data` of the response. Shows why if the server refuses it. */
type RequestFee = (request: FeeRequest) => Promise<{ data?: RechFees } | undefined>

/**
 * Loads the fees of the chosen tickets, with one request for all tickets with the same price and insurance. If no
 * ticket is chosen, one request is still sent, because the server may return a message for the user.
 *
 * Resolves to undefined if the fee of any ticket couldn't be loaded.
 */
export async function loadFees(
  kind: RechKind,
  query: FeeQuery,
  requestFee: RequestFee,
): Promise<Fees | undefined> {
  const groups = await Promise.all(
    groupByPrice(query).map(async (chosen) => {
      const fee = feeOf(kind, (await requestFee(feeRequest(kind, { ...query, chosen })))?.data)
      return fee && chosen.map(({ ticketNo }): [string, Fee] => [ticketNo, fee])
    }),
  )
  const known = groups.flatMap((group) => group ?? [])
  return groups.every(Boolean) ? Object.fromEntries(known) : undefined
}

/** Returns the sum of the fees in yuan, without the amounts to be paid or refunded. */
export const feeTotal = (fees: Fees): number => sum(...Object.values(fees).map(({ fee }) => fee))

function ticketsOf({ order, chosen, target }: FeeQuery) {
  const policies = chosen.flatMap((passenger) => policiesOf(order, passenger))
  return {
    insurance: getInsuranceDetails(policies, []),
    tickets: chosen.map((passenger) => {
      const { type, parPrice = 0, airportTax = 0, fuelTax = 0 } = passenger
      const change = completedChange(passenger)
      const fare = change ? change.newParPrice : parPrice
      const taxes: [number, number] = [airportTax, fuelTax]
      const newFare = times(target?.parPrice, type === PassengerType.child ? 0.5 : 1)
      return { isChanged: !!change, fare, taxes, price: sum(fare, ...taxes), newFare }
    }),
  }
}

/**
 * Returns the props of `dialog-change`, the dialog that shows the costs of a change. Until `fees` are loaded, the only
 * amount is `current`, the fare of the new flight for all passengers.
 */
export function changePrices(query: FeeQuery, fees: Fees | undefined) {
  const { tickets, insurance } = ticketsOf(query)
  const current = yuan(sum(...tickets.map(({ newFare }) => newFare)))
  if (!fees) return { current, items: [] as PriceLineRecord[] }
  const amounts = Object.values(fees).map(({ amount }) => amount)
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
    origial: yuan(sum(...tickets.map(({ price }) => price), insurance.changeCount)),
    change: yuan(fee),
    totalprice: yuan(fee < 0 ? 0 : sum(...amounts)),
    /** whether the new flight is cheaper for at least one passenger: don't submit such a change */
    isCheaper: amounts.some((amount) => amount < 0) || tickets.some(({ fare, newFare }) => newFare < fare),
  }
}

interface RefundPrices {
  /** the price lines for the tickets, the refunded insurance and the fees; `[]` until the fees are loaded */
  lines: PriceLineRecord[]
  /** the amount that the user gets back, such as ￥1920; "" until the fees are loaded, ￥0 if no ticket is chosen */
  total: string
}

/** Returns the amounts that the user sees before a refund is submitted. */
export function refundPrices(query: FeeQuery, fees: Fees | undefined): RefundPrices {
  const { tickets, insurance } = ticketsOf(query)
  // As long as the fees are unknown, the total is "": ￥0 would say that the user gets nothing back.
  if (!fees || !tickets.length) return { lines: [], total: tickets.length ? '' : yuan(0) }
  const ticketFees = Object.values(fees)
  // `premium` is the refund for the insurance. It is included in each `amount`: ticket price + insurance - fee. After
  // the departure, insurance isn't refunded, and `premium` is 0.
  const premium = sum(
    ...ticketFees.flatMap(({ fee, amount }) => [fee, amount]),
    ...tickets.map(({ price }) => -price),
  )
  const label = `${tickets.some(({ isChanged }) => isChanged) ? '改签后的' : '原'}机票价格(含机建+燃油)`
  return {
    lines: [
      ...linesFor(
        tickets,
        ({ price }) => price,
        (price, count) => priceLine(label, price, count),
      ),
      ...(premium > 0 ? insurance.refundInsDetails : []),
      ...linesFor(
        ticketFees,
        ({ fee }) => fee,
        (fee, count) => priceLine('退票费', fee, count),
      ),
    ],
    total: yuan(sum(...ticketFees.map(({ amount }) => amount))),
  }
}
