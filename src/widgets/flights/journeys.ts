// The workbench's cards: flights and hotel stays that lie ahead.
import type { Business, Utils } from '@/shared'
import type { JourneyCard } from '@/shared/records/quota'
import type { PageLink } from '@/shared/tables'

export interface CardTexts {
  icontype: string
  label: string
  start: string
  hotelicon?: string
  end?: string
  week: string
  time?: string
  typetext: string
  no: string
  /** where the order is shown */
  order: PageLink
}

type Formatters = Pick<Business, 'getShortDate' | 'getWeek'> & Pick<Utils, 'getShortTime'>

/** The airline is known by the first two characters of the flight's number. */
export function cardOf(
  record: JourneyCard,
  airlines: Record<string, string> | undefined,
  { getShortDate, getWeek, getShortTime }: Formatters,
): CardTexts {
  if (record.recordType === '5') {
    const { flightNo, oriCity, dstCity, recordTime, depTime, flightOrderNo } = record
    return {
      icontype: 'assets:index_fly_bg.png',
      label: `${oriCity}-${dstCity}`,
      start: getShortDate(recordTime),
      week: getWeek(recordTime),
      time: getShortTime(depTime),
      typetext: (airlines?.[flightNo.slice(0, 2)] ?? '') + flightNo,
      no: flightOrderNo,
      order: ['components/order/order-detail', { no: flightOrderNo }],
    }
  }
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
