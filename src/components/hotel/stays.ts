// The texts of a hotel order: its nights with their prices, its breakfasts and its cancellation rule.
import { optionalText, yuan } from '#domain/amounts'
import { addDays, dayText, readDate } from '#domain/dates'
import type { HotelOrder, PlanNotice } from '#domain/records/hotel'
import { canCancelHotel } from '#domain/rules/hotels/cancellation'
import type { Business } from '@/shared'
import type { PriceLineRecord } from '@/shared/business/insurance'
import { guaranteedSummary } from './plan-texts'

function ruleTexts({ guaranteeRule: rule, arrivalDate, showStatus }: HotelOrder, business: Business) {
  if (!rule) return {}
  const free = (changetype: string) => ({
    plangurand: '有担保',
    // A closed order keeps the text of its booking: it may have been cancelled before the deadline.
    planrule: canCancelHotel(showStatus) ? guaranteedSummary(rule, arrivalDate, business) : '免费取消',
    changetype,
  })
  switch (rule.changeRule) {
    case 'NoChange':
      return { plangurand: '有担保', planrule: '不可取消', changetype: '不可取消' }
    case 'NeedSomeDay':
      return free(`需在${business.formatDay(rule.day)}日${optionalText`${rule.time}时`}之前通知变更/取消`)
    case 'NeedCheckinTime':
      return free(`需在最早到店时间之前${optionalText`${rule.hour}小时`}通知变更/取消`)
    case 'NeedCheckin24hour':
      return free(`需在到店日期的24点之前${optionalText`${rule.hour}小时`}通知变更/取消`)
    default:
      return { plangurand: '有担保' }
  }
}

/** Returns the props of the widget `hotel-title-box` for an order. If `nights` is 0, this number isn't shown. */
export function stayTexts(order: HotelOrder, nights: number, business: Business) {
  const payment = business.getPayType().find(({ code }) => code === order.paymentType)
  return {
    name: order.hotelName,
    arridate: business.formatLocalDate(order.arrivalDate),
    deptdate: business.formatLocalDate(order.departureDate),
    count: nights ? `共${nights}晚` : undefined,
    roomtype: order.roomTypeName,
    planname: order.ratePlanName,
    ordertype: payment?.name,
    ...ruleTexts(order, business),
  }
}

/**
 * Returns the price list for the approver, with a line for each night. A night without a price of its own costs as much
 * as the first night. `[]` if the order has no `hotelPriceDetails`.
 */
export function nightLines(order: HotelOrder): PriceLineRecord[] {
  const [first] = order.hotelPriceDetails ?? []
  const arrival = readDate(order.arrivalDate)
  return Array.from({ length: first?.time ?? 0 }, (_, night) => {
    const price = order.nightlyRates?.[night]?.member ?? first!.price
    return {
      label: dayText(addDays(arrival, night)),
      des: order.ratePlanName,
      money: optionalText`${yuan(price)}X${order.numberOfRooms}`,
    }
  })
}

/** Returns the notice on the rate plan that was sent with the order; `{}` if the notice is missing or unreadable. */
export function savedNotice({ hotelRuleInfo }: Pick<HotelOrder, 'hotelRuleInfo'>): Partial<PlanNotice> {
  try {
    return (JSON.parse(hotelRuleInfo) as Partial<PlanNotice> | null) ?? {}
  } catch {
    return {}
  }
}

const breakfasts = ['不含早', '含早', '含双早']
/** Returns the text for the number of breakfasts per night; "" for more than two. */
export const breakfastText = (count: number): string => breakfasts[count] ?? ''
