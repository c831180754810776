// The texts and amounts that the pages of a hotel booking show.
import { optionalText, times, toTwoDecimals, yuanAndCents } from '#domain/amounts'
import { StayPayment } from '#domain/codes/hotels'
import { dayText, readDate } from '#domain/dates'
import type { GuaranteeRule, PricedPlan } from '#domain/records/hotel'
import {
  guaranteeAmount,
  guaranteeRuleOf,
  isConditional,
  isLateArrival,
  needsGuarantee,
} from '#domain/rules/hotels/guarantee'
import type { HotelPriceDetail, HotelToBook, PlanTexts, StaySummary } from '@/between-pages/hotels'
import type { Business } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import { planView } from './plan-texts'
import { breakfastText } from './stays'

export interface RoomOffer {
  hotel: HotelToBook
  room: HotelToBook['rooms'][number]
  plan: PricedPlan & Partial<PlanTexts>
}

/** Returns the room and the rate plan with these ids; undefined if the hotel has no such room or plan. */
export function offerOf(hotel: HotelToBook, roomId: string, planId: string): RoomOffer | undefined {
  const room = hotel.rooms?.find((one) => one.roomId === roomId)
  const plan = room?.ratePlans.find(({ ratePlanId }) => ratePlanId === planId)
  return room && plan && { hotel, room, plan }
}

/**
 * Returns the times that the user can choose as the latest arrival, see `getLastTime`. Times that require a guarantee
 * show its `amount`, unless the guarantee depends only on the number of rooms.
 *
 * `arrivalDate` is yyyy-MM-dd, `rule` the result of `guaranteeRuleOf`, and `amount` the result of `guaranteeAmount`.
 */
export function arrivalChoices(
  arrivalDate: string,
  rule: GuaranteeRule | undefined,
  amount: number,
  { getLastTime }: Pick<Business, 'getLastTime'>,
): ArrivalChoiceRecord[] {
  const { isTimeGuarantee, startTime = '', endTime = '', isTomorrow } = rule ?? {}
  const [from, to] = isTimeGuarantee
    ? [Number.parseInt(startTime, 10), Number.parseInt(endTime, 10) + (isTomorrow ? 24 : 0)]
    : [0, 0]
  return getLastTime(arrivalDate, rule && !isConditional(rule), from, to, amount)
}

const payments: Record<StayPayment, string> = {
  [StayPayment.atHotel]: '到店支付',
  [StayPayment.prepaid]: '在线支付',
}

/**
 * Returns the price details of a booking for all its `rooms`. `guarantee` is the result of `guaranteeAmount`: leave it
 * out if the booking needs no guarantee.
 */
export const priceDetail = (
  plan: RoomOffer['plan'],
  rooms: number,
  guarantee?: number,
): HotelPriceDetail => ({
  details: plan.nightlyRates.map(({ date, member, breakfastCount }) => ({
    label: dayText(readDate(date)),
    des: breakfastText(breakfastCount),
    count: `${yuanAndCents(member ?? plan.averageRate)}X${rooms}`,
  })),
  ordertype: plan.premethod ?? '',
  money: toTwoDecimals(times(plan.totalRate, rooms)),
  gmoney: guarantee === undefined ? '' : toTwoDecimals(guarantee),
  ordertxt: payments[plan.paymentType] ?? '',
})

interface BookingView {
  /** whether this booking needs a guarantee */
  needGuarantee: boolean
  dataResult: StaySummary
  priceDetail: HotelPriceDetail
}

/**
 * Returns what the user sees of a booking: the stay, its price, and its terms. `latestArrival` is a time, yyyy-MM-dd
 * HH:mm, or undefined until the user has chosen it.
 */
export function bookingView(
  { hotel, room, plan }: Pick<RoomOffer, 'room' | 'plan'> & { hotel: Omit<HotelToBook, 'params'> },
  { rooms, latestArrival }: { rooms: number; latestArrival?: string },
  business: Business,
): BookingView {
  const { arrivalDate, departureDate } = hotel.asked
  const rule = guaranteeRuleOf(plan, hotel.guaranteeRules)
  const booked = { arrivalDate, latestArrival, rooms }
  const needGuarantee = needsGuarantee(rule, booked)
  const shown = planView(plan, hotel, arrivalDate, business, needGuarantee)
  const isLimited = isLateArrival(rule, booked) && shown.plantype === '免费取消'
  return {
    needGuarantee,
    dataResult: {
      hotelName: hotel.detail.hotelName,
      arrivalDate: business.formatLocalDate(arrivalDate),
      departureDate: business.formatLocalDate(departureDate),
      count: optionalText`共${business.durationDay(arrivalDate, departureDate)}晚`,
      roomType: room.name,
      orderType: shown.premethod ?? '',
      changeType: shown.rule ?? '',
      planRule: isLimited ? '限时取消' : (shown.plantype ?? ''),
      plangurand: needGuarantee ? '有担保' : '',
      planname: plan.ratePlanName,
      planDes: shown.planDes ?? '',
      imgsrc: room.imageUrl,
      broadnet: business.getNetInfo(room),
      roomcount: rooms,
    },
    priceDetail: priceDetail(shown, rooms, needGuarantee ? guaranteeAmount(plan, rule) : undefined),
  }
}
