// A booking of hotel rooms in words and amounts.
import { times } from '@/rules/amounts'
import { isConditional } from '@/rules/hotels/guarantee'
import type { Business } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import { StayPayment } from '@/shared/codes/hotels'
import type {
  GuaranteeRule,
  HotelPriceDetail,
  HotelToBook,
  PlanTexts,
  PricedPlan,
  StaySummary,
} from '@/shared/records/hotel'
import { optionalText, toCents, yuanAndCents } from '@/shared/utils/amounts'
import { dayText, readDate } from '@/shared/utils/dates'
import { breakfastText } from './stays'

/** One plan of one room, as it is booked. */
export interface RoomOffer {
  hotel: HotelToBook
  room: HotelToBook['rooms'][number]
  plan: PricedPlan & Partial<PlanTexts>
}

export function offerOf(hotel: HotelToBook, roomId: string, planId: string): RoomOffer | undefined {
  const room = hotel.rooms?.find((one) => one.roomId === roomId)
  const plan = room?.ratePlans.find(({ ratePlanId }) => ratePlanId === planId)
  return room && plan && { hotel, room, plan }
}

type Stay = Record<'arrivalDate' | 'departureDate', string>

/** What doesn't change while the form is filled in. */
export function stayOf({ hotel, room, plan }: RoomOffer, stay: Stay, business: Business) {
  return {
    hotelName: hotel.detail.hotelName,
    arrivalDate: business.formatLocalDate(stay.arrivalDate),
    departureDate: business.formatLocalDate(stay.departureDate),
    count: optionalText`共${business.durationDay(stay.arrivalDate, stay.departureDate)}晚`,
    roomType: room.name,
    orderType: plan.premethod ?? '',
    changeType: plan.rule ?? '',
    planRule: plan.plantype ?? '',
    planname: plan.ratePlanName,
    planDes: plan.planDes ?? '',
    imgsrc: room.imageUrl,
    broadnet: business.getNetInfo(room),
  } satisfies Partial<StaySummary>
}

/** Until when the guests may arrive, each hour with the guarantee that it costs. */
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
  [StayPayment.ahead]: '在线支付',
}

/** The nights of a booking; `guarantee` is that of one room, where one is needed. */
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
  money: toCents(times(plan.totalRate, rooms)),
  gmoney: guarantee === undefined ? '' : toCents(guarantee),
  ordertxt: payments[plan.paymentType] ?? '',
})
