// The texts of the cards on the workbench, which show upcoming flights and hotel stays.
import { JourneyKind } from '#domain/codes/quotas'
import { readDate, timeText } from '#domain/dates'
import type { JourneyCard } from '#domain/records/quota'
import type { PageLink } from '@/between-pages'
import { dates } from '@/shared/business/dates'
import { routeText } from '@/shared/business/routes'

export interface CardTexts {
  /** the picture behind the texts */
  icontype: string
  /** the route of the flight, or the name of the hotel */
  label: string
  start: string
  /** the picture between `start` and `end`; missing for a flight */
  hotelicon?: string
  end?: string
  week: string
  time?: string
  /** the airline and number of the flight, or the type of the room */
  typetext: string
  no: string
  /** the order's page */
  order: PageLink
}

const { getShortDate, getWeek } = dates

/**
 * Returns the card of an upcoming flight or hotel stay, or `undefined` for orders of other kinds. `withAirline` is the
 * function that `useFlightLabel` returns.
 */
export function journeyCardTexts(
  record: JourneyCard,
  withAirline: (flightNo: string) => string,
): CardTexts | undefined {
  if (record.recordType === JourneyKind.flight) {
    const { flightNo = '', oriCity, dstCity, recordTime, depTime, flightOrderNo } = record
    return {
      icontype: 'assets:index_fly_bg.png',
      label: routeText(oriCity, dstCity),
      start: getShortDate(recordTime),
      week: getWeek(recordTime),
      time: timeText(readDate(depTime)),
      typetext: withAirline(flightNo),
      no: flightOrderNo,
      order: ['components/order/order-detail', { no: flightOrderNo }],
    }
  }
  if (record.recordType !== JourneyKind.hotel) return undefined
  const { hotelName, roomTypeName, startDay, endDay, affiliateConfirmationId } = record
  return {
    icontype: 'assets:index_hotel_bg.png',
    label: hotelName,
    start: getShortDate(startDay),
    hotelicon: 'assets:index_hotel_icon.png',
    end: getShortDate(endDay),
    week: getWeek(startDay),
    typetext: roomTypeName,
    no: affiliateConfirmationId,
    order: ['components/hotel/order-detail', { no: affiliateConfirmationId, from: '0', role: '0' }],
  }
}
