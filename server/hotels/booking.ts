// Bookings of hotel rooms, and the user's list of hotel orders.
import { Scene } from '#domain/codes/accounting'
import { HotelOrderState } from '#domain/codes/hotels'
import { CostKind } from '#domain/codes/lines'
import { StoredVerdict } from '#domain/codes/travellers'
import type { HotelOrder } from '#domain/records/hotel'
import { canCancelHotel } from '#domain/rules/hotels/cancellation'
import { limits, maxRooms } from '#domain/rules/limits'
import { hotelStates } from '#domain/states/hotels'
import { isInTab } from '#domain/states/orders'
import { parseMoment } from '../clock'
import { idempotent } from '../numbers'
import { defineHandlers, type Body } from '../operations'
import { countOrders, orderAccounting } from '../orders'
import { ApiError, apiError, done, newestFirst, ok, orNotFound, paged } from '../responses'
import { requireBookable } from '../standards'
import type { Employee } from '../tables'
import { addFrequentTravellers } from '../travellers'
import type { World } from '../world'
import { createHotelOrders, findOffer, priceOf, type BookedStay, type StayDraft } from './orders'
import { readStay } from './search'
import { nightsOf, ratesOf } from './stock'

/** Checks the notice on a rate plan. Returns `text` if it is a JSON object with only strings as values, else "". */
function noticeOrEmpty(text: string): string {
  try {
    const texts: unknown = JSON.parse(text)
    const isObject = texts && typeof texts === 'object' && !Array.isArray(texts)
    return isObject && Object.values(texts).every((value) => typeof value === 'string') ? text : ''
  } catch {
    return ''
  }
}

/** Returns the order in a request. Throws an error for the user if the order is invalid or the price has changed. */
function readOrder(
  { clock, org, accounting }: World,
  user: Employee,
  body: Body<'hotelOrderCreate'>,
): StayDraft {
  const soldOut = '房型已售完，请重新查询'
  const stay = readStay(clock, body, undefined, soldOut)
  const offer = findOffer(body.text('hotelId'), body.text('ratePlanId'))
  if (!offer) throw new ApiError(soldOut)

  const rooms = body.number('numberOfRooms') ?? 0
  const latestArrivalTime = body.text('latestArrivalTime')
  const arrival = parseMoment(latestArrivalTime)
  if (!Number.isInteger(rooms) || rooms < 1 || !arrival) throw apiError('badRequest')
  if (rooms > maxRooms) throw new ApiError(`一个订单最多预订${maxRooms}间房`)
  if (arrival <= clock.now()) throw new ApiError('最晚到店时间已过，请重新选择')
  const guests = body.list('customers')
  if (guests.length < rooms) throw new ApiError(`请至少添加${rooms}个入住人`)
  // Accept a rounding difference of 0.01. The limit is slightly higher because of floating-point errors.
  if (Math.abs((body.number('totalPrice') ?? 0) - priceOf(offer, stay, rooms)) > 0.0101)
    throw new ApiError('房价已变动，请重新查询')

  const people = org.colleagues(user, guests)
  if (new Set(people).size < people.length) throw apiError('badRequest')
  const overProfDesc = body.text('overProfDesc', limits.overReason)
  const price = ratesOf(offer.plan, stay).averageRate
  const verdicts = requireBookable(
    people,
    { reimItem: CostKind.stay, price, cityCode: offer.hotel.city.hotelCode },
    overProfDesc,
  )
  const contact = body.record('contact')

  return {
    no: body.text('affiliateConfirmationId'),
    userId: user.userId,
    offer,
    ...stay,
    rooms,
    latestArrivalTime,
    hotelRuleInfo: noticeOrEmpty(body.text('hotelRuleInfo', 5000)),
    customers: people.map(({ userId, userName }, index) => ({
      userId,
      name: userName,
      overProf: verdicts[index]!.overProf ? StoredVerdict.over : StoredVerdict.within,
    })),
    contact: { name: contact.text('name', 40), mobile: contact.text('mobile', 20) },
    overProfDesc,
    accounting: orderAccounting(accounting, user, body.texts('accountingCode')),
    acntDeptId: org.costDept(user, Scene.orders, body.text('acntDeptId')),
  }
}

export const hotelBooking = defineHandlers((world) => {
  const { tables, clock, numbers, flow, org } = world
  const orders = createHotelOrders(world)
  flow.register(orders.adapter)

  /** Returns whether the booker can cancel an order: a confirmed one only until the day of the latest arrival. */
  const canCancel = ({ status, latestArrivalTime }: BookedStay) =>
    canCancelHotel(status) && (status !== HotelOrderState.confirmed || latestArrivalTime >= clock.today())

  const ordersOf = (user: Employee) =>
    newestFirst(
      tables.hotelOrders.filter(({ userId }) => userId === user.userId),
      ({ createAt }) => createAt,
    )

  function toResponse(user: Employee, order: BookedStay): HotelOrder {
    const { no: _no, userId, status, hotelId, rooms, guaranteeRule, acntDeptId, ...rest } = order
    const { changeRule, day, time, hour } = guaranteeRule ?? {}
    return {
      ...rest,
      showStatus: status,
      showCancelBtn: userId === user.userId && canCancel(order),
      orderHotel: { hotelId },
      numberOfRooms: rooms,
      hotelPriceDetails: [{ time: order.nightlyRates.length, price: order.nightlyRates[0]!.member }],
      guaranteeRule: changeRule ? { changeRule, day: day!, time: time!, hour: hour! } : '',
      customers: order.customers.map(({ name, overProf }) => ({ name, overProf })),
      acntDeptName: org.deptName(acntDeptId),
    }
  }

  return {
    hotelOrderGet: ({ user }) => ok(numbers.reserve(user)),

    hotelOrderCheck: ({ user, body }) => {
      const hotelId = body.text('hotelId')
      return ok(ordersOf(user).some((order) => order.hotelId === hotelId && canCancel(order)))
    },

    hotelOrderCreate: idempotent(({ user, body }) => {
      const order = readOrder(world, user, body)
      numbers.use(user, order.no)
      const { status } = orders.place(order)
      addFrequentTravellers(
        tables,
        user,
        order.customers.map(({ userId }) => userId),
      )
      return ok({ needApprove: status === HotelOrderState.open })
    }),

    hotelOrderDetailX({ user, body }) {
      const no = body.text('affiliateConfirmationId')
      flow.requireReadable(user, no)
      return ok(toResponse(user, orNotFound(orders.find(no))))
    },

    hotelOrderCancel({ user, body }) {
      const order = orders.find(body.text('affiliateConfirmationId'))
      if (order?.userId !== user.userId) throw apiError('notFound')
      if (!canCancelHotel(order.status)) throw apiError('wrongState')
      if (!canCancel(order)) throw new ApiError('入住日期已过，不能取消')
      orders.cancel(order)
      return done('取消成功')
    },

    hotelRecordMy({ user, body }) {
      const rows = ordersOf(user)
        .filter(({ status }) => isInTab(hotelStates, status, body.text('state')))
        .map((order) => ({
          hotelOrderNo: order.no,
          hotelName: order.hotelName,
          hotelDays: nightsOf(order),
          billAmount: order.totalPrice,
          createTime: order.createAt,
          hotelOrderStatus: order.status,
        }))
      return ok(paged(body, rows))
    },

    hotelQueryCount: ({ user }) =>
      ok(
        countOrders(
          hotelStates,
          ordersOf(user).map(({ status }) => status),
        ),
      ),
  }
})
