// The cards on the workbench: upcoming flights and hotel stays.
import { JourneyKind } from '#domain/codes/quotas'
import type { JourneyCard } from '#domain/records/quota'
import { flightStates } from '#domain/states/flights'
import { hotelStates } from '#domain/states/hotels'
import { isActiveOrder } from '#domain/states/orders'
import { currentTickets } from './flights/rechs'
import { departureOf } from './flights/timetable'
import { defineHandlers } from './operations'
import { newestFirst, ok, paged } from './responses'

export const journeys = defineHandlers(({ tables, clock }) => ({
  busineeRecordMy({ user, body }) {
    const flights = tables.flightOrders.flatMap((order) => {
      const { userId, status, orderNo } = order
      if (userId !== user.userId || !order.segment || !isActiveOrder(flightStates, status)) return []
      // An order has several flights if some tickets were changed. The card shows the earliest one from today on.
      const [segment] = currentTickets(tables, order)
        .map(({ segment }) => segment)
        .filter(({ depDate }) => depDate >= clock.today())
        .sort((a, b) => (departureOf(a) < departureOf(b) ? -1 : 1))
      if (!segment) return []
      const depTime = departureOf(segment)
      const card: JourneyCard = {
        recordType: JourneyKind.flight,
        flightNo: segment.flightNo,
        depTime,
        oriCity: segment.depName,
        dstCity: segment.arrName,
        recordTime: segment.depDate,
        flightOrderNo: orderNo,
      }
      return [{ begins: depTime, card }]
    })
    const stays = tables.hotelOrders.flatMap((order) => {
      const isUpcoming = order.departureDate >= clock.today() && isActiveOrder(hotelStates, order.status)
      if (order.userId !== user.userId || !isUpcoming) return []
      const card: JourneyCard = {
        recordType: JourneyKind.hotel,
        hotelName: order.hotelName,
        roomTypeName: order.roomTypeName,
        startDay: order.arrivalDate,
        endDay: order.departureDate,
        affiliateConfirmationId: order.no,
      }
      // Flights on the day of arrival come before the hotel.
      return [{ begins: `${order.arrivalDate} 24:00`, card }]
    })
    const soonest = newestFirst([...flights, ...stays], ({ begins }) => begins).reverse()
    return ok(
      paged(
        body,
        soonest.map(({ card }) => card),
      ),
    )
  },
}))
