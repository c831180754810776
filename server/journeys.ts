// The workbench's cards: flights and hotel stays that lie ahead.
import type { JourneyCard } from '../src/shared/records/quota'
import { newestFirst, ok, paged } from './answers'
import type { Family } from './world'

export const journeys: Family = ({ tables, clock }) => ({
  busineeRecordMy({ user, body }) {
    const flights = tables.flightOrders.flatMap(({ userId, status, segment, orderNo }) => {
      const ahead =
        segment && segment.depDate >= clock.today() && ['18', '20', '21', '22', '23'].includes(status)
      if (userId !== user.userId || !ahead) return []
      const depTime = `${segment.depDate} ${segment.depTime.slice(0, 2)}:${segment.depTime.slice(2)}:00`
      const card: JourneyCard = {
        recordType: '5',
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
      const ahead = order.departureDate >= clock.today() && ['1', '3', '5', '6'].includes(order.status)
      if (order.userId !== user.userId || !ahead) return []
      const card: JourneyCard = {
        recordType: '6',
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
})
