// The workbench's cards: flights and hotel stays that lie ahead.
import { JourneyKind } from '../src/shared/codes/quotas'
import type { JourneyCard } from '../src/shared/records/quota'
import { flightStates } from '../src/shared/states/flights'
import { hotelStates } from '../src/shared/states/hotels'
import { isActiveOrder } from '../src/shared/states/orders'
import { ticketsNow } from './flights/rechs'
import { departureOf } from './flights/timetable'
import { defineHandlers } from './operations'
import { newestFirst, ok, paged } from './responses'

export const journeys = defineHandlers(({ tables, clock }) => ({
  busineeRecordMy({ user, body }) {
    const flights = tables.flightOrders.flatMap((order) => {
      const { userId, status, segment: booked, orderNo } = order
      if (userId !== user.userId || !booked || !isActiveOrder(flightStates, status)) return []
      // Tickets of one order may have been changed to several days; the next one is shown.
      const [segment] = ticketsNow(tables, order)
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
      const ahead = order.departureDate >= clock.today() && isActiveOrder(hotelStates, order.status)
      if (order.userId !== user.userId || !ahead) return []
      const card: JourneyCard = {
        recordType: JourneyKind.hotel,
        hotelName: order.hotelName,
        roomTypeName: order.roomTypeName,
        startDay: order.arrivalDate,
        endDay: order.departureDate,
        affiliateConfirmationId: order.no,
      }
      return [{ begins: order.arrivalDate, card }]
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
