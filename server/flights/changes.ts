// Applying for changes and refunds of tickets.
import { limits } from '../../src/rules/limits'
import { Scene } from '../../src/shared/codes/accounting'
import { RechState, RechType } from '../../src/shared/codes/flights'
import { CostKind } from '../../src/shared/codes/lines'
import type { RechFees } from '../../src/shared/records/flight'
import { flightStates, isStandingRech, isUnderWay } from '../../src/shared/states/flights'
import { done, ok, Refusal, refuse, told } from '../answers'
import type { With } from '../fields'
import { doneOnce } from '../numbers'
import { family } from '../operations'
import { orderAccounting } from '../orders'
import { mustFit } from '../standards'
import type { Employee } from '../tables'
import type { World } from '../world'
import { rechAnswer } from './answers'
import { createFlightOrders, mayReadFlight, type BookedFlight, type BookedPassenger } from './orders'
import { applicationsOf, changeTicket, createRechs, refundTicket, ticketNow, type StoredRech } from './rechs'
import { cabinNames, changeSegment, flightsToSell, hasLeft, ordered, seatToSell } from './timetable'

/**
 * What was read is what is booked: the client sends each ticket's fee with what is paid or given back, and others than
 * the server's own are refused.
 */
function mustBeRead(tickets: StoredRech['tickets'], read: [fee?: number, amount?: number][], words: string) {
  if (tickets.some(({ fee, amount }, at) => fee !== read[at]?.[0] || amount !== read[at][1]))
    throw new Refusal(words)
}

/** The tickets that something is applied for with. */
function createTickets(world: World) {
  const { tables, clock } = world
  const orders = createFlightOrders(world)

  const ownOrder = (user: Employee, no: string): BookedFlight => {
    const order = orders.find(no)
    if (order?.userId !== user.userId) throw refuse('none')
    return order
  }
  const ticketed = (order: BookedFlight, ticketNos: string[]): BookedPassenger[] =>
    ticketNos.map((ticketNo) => {
      const passenger = order.passengers.find((passenger) => ticketNo && passenger.ticketNo === ticketNo)
      if (!passenger) throw refuse('bad')
      return passenger
    })
  /** Of the change or the refund that stands. */
  const standing = (kind: StoredRech['kind'], { passengerId }: BookedPassenger) =>
    applicationsOf(tables, kind, passengerId).find(({ rech }) => isStandingRech(rech.state))?.rech.state

  /** The order and tickets of an application, when tickets may be applied for at all. */
  function applied(user: Employee, orderNo: string, sent: With<'ticketNo'>[]) {
    const order = ownOrder(user, orderNo)
    if (!flightStates[order.status].isTicketed) throw refuse('state')
    const tickets = ticketed(
      order,
      sent.map((ticket) => ticket.text('ticketNo')),
    )
    if (!tickets.length || new Set(tickets).size < tickets.length) throw refuse('bad')
    return { order, tickets }
  }

  /** Only the route of the order itself is offered. */
  function seatFor({ segment }: BookedFlight, flightId: string) {
    const seat = seatToSell(clock, flightId)
    if (seat.flight.from.name !== segment!.depName || seat.flight.to.name !== segment!.arrName)
      throw new Refusal('航班已售完，请重新查询')
    return seat
  }

  return { ownOrder, ticketed, standing, applied, seatFor }
}

export const flightChanges = family((world) => {
  const { tables, clock, org, accounting, numbers, flow } = world
  const { ownOrder, ticketed, standing, applied, seatFor } = createTickets(world)
  const rechs = createRechs(world)
  flow.register(rechs.kind)

  return {
    flyChangeFlight({ user, body }) {
      const { segment } = ownOrder(user, body.text('orderNo'))
      const day = body.day('date')
      const found = segment ? flightsToSell(clock, segment.depCode, segment.arrCode, day) : []
      const changeFlightSegmentList = found.flatMap((flight) =>
        flight.cabins.map((cabin) => changeSegment({ flight, cabin })),
      )
      return ok({ passengers: found.length ? [{ tgqReasons: [{ changeFlightSegmentList }] }] : [] })
    },

    flyRechCount({ user, body }) {
      const order = ownOrder(user, body.text('orderId'))
      const passenger = ticketed(order, body.text('ticketNum').split(',').filter(Boolean)).at(-1)
      if (!passenger) return ok({ data: {} })
      let fees: RechFees
      if (body.code('operType', RechType) === RechType.refund) {
        const { fee, amount } = refundTicket(tables, order, passenger, clock.time())
        fees = { returnFee: told(fee), returnAmount: told(amount) }
      } else {
        const to = body.record('newFlightInfo')
        const parts = (['dpt', 'arr', 'dptDate', 'flightNum', 'cabin'] as const).map((name) => to.text(name))
        const target = parts[3] ? seatFor(order, parts.join('.')).cabin : undefined
        const { fee, amount } = changeTicket(tables, order, passenger, target)
        fees = { changeFee: told(fee), payAmount: told(amount) }
      }
      return ok({ data: fees })
    },

    flyOrderChange: doneOnce(({ user, body }) => {
      const { order, tickets } = applied(user, body.text('orderNo'), body.list('passengers'))
      const rechDesc = body.text('changeReason', limits.changeReason)
      if (!rechDesc) throw refuse('bad')
      const fixed = tickets.find((ticket) => standing('refund', ticket) ?? standing('change', ticket))
      if (fixed) throw new Refusal(`${fixed.name}的机票不能改签`)
      if (hasLeft(order.segment!, clock.time())) throw new Refusal('航班已起飞，不能改签')
      const seat = seatFor(order, body.text('ext'))
      if (body.text('ext') === order.segment!.flightId)
        throw new Refusal('改签目标航班与原航班相同，请重新选择')
      const changed = tickets.map((ticket) => changeTicket(tables, order, ticket, seat.cabin))
      if (changed.some(({ oldFare, newFare }) => newFare! < oldFare))
        throw new Refusal('改签目标航班票价低于已支付航班，请选择同等价位班次进行改签')
      const overProfDesc = body.text('overProfDesc', limits.overReason)
      const wish = {
        reimItem: CostKind.flight,
        planeSpace: cabinNames[seat.cabin.cabinType],
        price: seat.cabin.parPrice,
      }
      const employees = tickets.flatMap(({ userId }) => org.staff(userId) ?? [])
      mustFit(employees, wish, overProfDesc)
      const values = orderAccounting(accounting, user, body.texts('accountingCode'))
      const acntDeptId = org.costDept(user, Scene.orders, body.text('acntDeptId'))
      const read = body
        .list('passengers')
        .map((ticket): [number?, number?] => [ticket.number('changeFee'), ticket.number('changePayPrice')])
      mustBeRead(changed, read, '改签费用已变动，请核对后提交')
      const rechNo = body.text('orderChangeId')
      numbers.take(user, rechNo)

      rechs.add({
        rechNo,
        kind: 'change',
        orderNo: order.orderNo,
        userId: user.userId,
        state: RechState.open,
        createAt: clock.time(),
        rechDesc,
        overProfDesc,
        accounting: values,
        acntDeptId,
        changedBefore: false,
        target: ordered(order.orderNo, seat),
        tickets: changed,
      })
      flow.start(rechNo)
      return done('改签申请已提交')
    }),
  }
})

export const flightRefunds = family((world) => {
  const { tables, clock, numbers } = world
  const { standing, applied } = createTickets(world)
  const rechs = createRechs(world)

  return {
    flyOrderRefund: doneOnce(({ user, body }) => {
      const { order, tickets } = applied(user, body.text('orderNo'), body.list('refundTicketList'))
      const rechDesc = body.list('refundTicketList')[0]!.text('refundReason')
      const fixed = tickets.find(
        (ticket) => standing('refund', ticket) ?? isUnderWay(standing('change', ticket)),
      )
      if (fixed) throw new Refusal(`${fixed.name}的机票不能退票`)
      const now = tickets.map((ticket) => ticketNow(tables, order, ticket))
      if (now.some(({ segment }) => segment.depDate < clock.today()))
        throw new Refusal('航班已起飞，不能退款')
      if (new Set(now.map(({ segment }) => segment.flightId)).size > 1)
        throw new Refusal('存在不同的改签轨迹，需要分别提交申请')
      const refunds = tickets.map((ticket) => refundTicket(tables, order, ticket, clock.time()))
      const read = body
        .list('refundTicketList')
        .map((ticket): [number?, number?] => [ticket.number('refundFee'), ticket.number('refundPrice')])
      mustBeRead(refunds, read, '退款金额已变动，请核对后提交')
      const rechNo = body.text('orderRefundId')
      numbers.take(user, rechNo)

      const rech: StoredRech = {
        rechNo,
        kind: 'refund',
        orderNo: order.orderNo,
        userId: user.userId,
        state: RechState.open,
        createAt: clock.time(),
        rechDesc,
        overProfDesc: '',
        accounting: [],
        acntDeptId: '',
        changedBefore: now[0]!.changed,
        tickets: refunds,
      }
      rechs.add(rech)
      rechs.sendRefund(rech)
      return done('退票申请已提交')
    }),
  }
})

/** What has become of changes and refunds. */
export const flightRechs = family((world) => {
  const { tables } = world
  const rechs = createRechs(world)

  return {
    flyRechDetail({ user, body }) {
      const rech = rechs.find(body.text('rechNo'))
      if (!rech || !mayReadFlight(world, user, rech.orderNo)) throw refuse('none')
      return ok(rechAnswer(tables, rech))
    },

    getRechHis({ user, body }) {
      const passengerId = body.text('passengerId')
      const order = tables.flightOrders.find(({ passengers }) =>
        passengers.some((passenger) => passenger.passengerId === passengerId),
      )
      if (!order || !mayReadFlight(world, user, order.orderNo)) return ok([])
      return ok(
        tables.rechSteps
          .filter((step) => step.passengerId === passengerId)
          .map(({ rechType, rechState, updateTime }) => ({ rechType, rechState, updateTime })),
      )
    },

    flyRechRule({ body }) {
      const percent = body.text('classCode') === 'Q' ? 10 : 0
      return ok({
        changePercentBefore: percent,
        changePercentAfter: percent,
        changeTimePoint: '起飞前',
        refundPercentBefore: percent,
        refundPercentAfter: percent,
        refundTimePoint: '起飞前',
      })
    },
  }
})
