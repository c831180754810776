// The texts about a rate plan: how it is paid, and until when its booking can be cancelled.
import { optionalText, toTwoDecimals } from '#domain/amounts'
import { StayPayment } from '#domain/codes/hotels'
import { dayOf } from '#domain/dates'
import type { GuaranteeRule, Hotel, HotelRoom, PlanNotice, PricedPlan } from '#domain/records/hotel'
import { guaranteeRuleOf, isConditional } from '#domain/rules/hotels/guarantee'
import type { HotelToBook, PlanTexts, PricedHotel } from '@/between-pages/hotels'
import type { Business } from '@/shared'
import { tones } from '@/shared/tones'
import { sortedByPrice, withOneRoom } from './offers'

type DateFormatters = Pick<Business, 'formatDay' | 'getGuardDate' | 'getChangeDate' | 'isPast'>

/** The texts about a cancellation rule. `changeRule` and `plantype` both have the short text, such as 免费取消. */
type CancellationTerms = Pick<PlanTexts, 'rule' | 'plantype' | 'planDes'> & { changeRule: string }

const texts = (summary: string, rule = '', description = rule): CancellationTerms => ({
  changeRule: summary,
  rule,
  plantype: summary,
  planDes: description,
})
const unknown = texts('')
const free = texts('免费取消', '订单提交后可随时免费取消/变更。')

/** Returns the short text for a booking that can be cancelled free of charge until `deadline`, yyyy-MM-dd HH:mm. */
const freeUntil = (deadline: string, { isPast }: Pick<Business, 'isPast'>) =>
  isPast(deadline) ? '不可取消' : '免费取消'

/** Returns the short text for a guaranteed booking with a deadline. `arrival` is the first day of the stay. */
export function guaranteedSummary(
  { changeRule, day, time, hour }: Pick<GuaranteeRule, 'changeRule' | 'day' | 'time' | 'hour'>,
  arrival: string,
  formatters: Pick<Business, 'getGuardDate' | 'isPast'>,
): string {
  const deadline =
    changeRule === 'NeedSomeDay'
      ? `${dayOf(day)} ${time}`
      : formatters.getGuardDate(arrival, hour, changeRule === 'NeedCheckin24hour' ? 1 : 0)
  return freeUntil(deadline, formatters)
}

const fixed = '订单一经预订成功，不可变更/取消，如未入住将扣除'
const losses: Record<string, string | undefined> = {
  FirstNightCost: `${fixed}第一晚房费作为违约金`,
  FullNightCost: `${fixed}全额房费作为违约金`,
}

function guaranteed(
  rule: GuaranteeRule | undefined,
  isNeeded: boolean,
  arrival: string,
  formatters: DateFormatters,
): CancellationTerms {
  if (!rule) return unknown
  if (isConditional(rule) && !isNeeded) return free
  const before = (moment: string) =>
    texts(
      guaranteedSummary(rule, arrival, formatters),
      `免费变更/取消${optionalText`,需在${moment}之前通知`}`,
    )
  switch (rule.changeRule) {
    case 'NoChange':
      return texts('不可取消', losses[rule.guaranteeType])
    case 'NeedSomeDay':
      return before(`${formatters.formatDay(rule.day)}日${optionalText`${rule.time}时`}`)
    case 'NeedCheckinTime':
      return before(formatters.getGuardDate(arrival, rule.hour, 0))
    case 'NeedCheckin24hour':
      return before(formatters.getGuardDate(arrival, rule.hour, 1))
    default:
      return texts('', '', rule.description)
  }
}

function prepaid(
  { prepayRules }: Pick<Hotel, 'prepayRules'>,
  id: string,
  arrival: string,
  formatters: DateFormatters,
): CancellationTerms {
  if (!prepayRules) return texts('免费取消')
  const rule = prepayRules.find(({ prepayRuleId }) => prepayRuleId === id)
  if (!rule) return unknown
  switch (rule.changeRule) {
    case 'PrepayNoChange':
      return texts('不可取消', `${fixed}全额房费`)
    case 'PrepayNeedSomeDay':
      return texts('限时取消', formatters.getChangeDate(arrival, rule))
    case 'PrepayNeedOneTime':
      return texts(
        freeUntil(`${dayOf(rule.datedateNum)} ${rule.time}`, formatters),
        `在${formatters.formatDay(rule.datedateNum)} ${rule.time ?? ''}前可免费变更取消`,
      )
    default:
      return texts('', '', rule.description)
  }
}

interface Payment {
  premethod: string
  precolor: string
  meaning: string
}
const payments: Record<StayPayment, Payment> = {
  [StayPayment.atHotel]: {
    premethod: '到店付',
    precolor: tones.payThere,
    meaning: '到达预定酒店后，向酒店支付房费，无需在线预付房费',
  },
  [StayPayment.prepaid]: { premethod: '预付', precolor: tones.money, meaning: '本次订单费用将由公司支付' },
}
const paymentOf = ({ paymentType }: PricedPlan): Partial<Payment> => payments[paymentType] ?? {}

export type PlanView = PricedPlan & { morning: string; money: string; title: string } & Partial<
    CancellationTerms & { premethod: string; precolor: string }
  >

/**
 * Returns a rate plan with the texts that pages show. If the client doesn't know how the plan is paid, the texts about
 * payment and cancellation are missing. `arrival` is the first day of the stay, yyyy-MM-dd.
 *
 * If the plan needs a guarantee only for some bookings (see `isConditional`), `isGuaranteed` says whether this booking
 * needs one. Without a guarantee, the cancellation is free.
 */
export function planView(
  plan: PricedPlan,
  hotel: Pick<Hotel, 'guaranteeRules' | 'prepayRules'>,
  arrival: string,
  formatters: DateFormatters,
  isGuaranteed = false,
): PlanView {
  const { guaranteeRuleIds: guarantee, prepayRuleIds: prepay } = plan
  const { premethod, precolor } = paymentOf(plan)
  const view = { ...plan, morning: plan.ratePlanName, money: toTwoDecimals(plan.averageRate), title: '艺龙' }
  if (!premethod) return view
  const terms =
    plan.paymentType === StayPayment.atHotel
      ? guarantee
        ? guaranteed(guaranteeRuleOf(plan, hotel.guaranteeRules), isGuaranteed, arrival, formatters)
        : free
      : prepay
        ? prepaid(hotel, prepay, arrival, formatters)
        : free
  return { ...view, premethod, precolor, ...terms }
}

/** Returns the rate plans of a room, cheapest first, with the texts of `planView`; `[]` if there is no such room. */
export function plansOf(hotel: PricedHotel, roomId: string, formatters: DateFormatters): PlanView[] {
  const room = hotel.rooms.find((one) => one.roomId === roomId)
  return sortedByPrice(room?.ratePlans).map((plan) =>
    planView(plan, hotel, hotel.asked.arrivalDate, formatters),
  )
}

/**
 * Returns the hotel for booking the room `roomId`: with this room only, its features, and the texts of its plans. Leaves
 * out plans with another `roomTypeId`, so that a `ratePlanId` stands for one plan.
 */
export function withPlanTexts(
  hotel: PricedHotel,
  roomId: string,
  roomTypeId: string,
  { initDevices, ...formatters }: DateFormatters & Pick<Business, 'initDevices'>,
): HotelToBook {
  const { rooms, ...facts } = withOneRoom(hotel, roomId)
  return {
    ...facts,
    rooms: rooms.map((room) => ({
      ...room,
      ratePlans: plansOf(hotel, roomId, formatters).filter((plan) => plan.roomTypeId === roomTypeId),
    })),
    params: rooms.flatMap(initDevices),
  }
}

/** Returns the notice on a rate plan. For the plan of an existing order, call `savedNotice` instead. */
export function planNotice(plan: PlanView): PlanNotice {
  const { premethod = '', meaning = '' } = paymentOf(plan)
  return {
    dTitle: plan.morning,
    dType: premethod,
    dPayType: meaning,
    dRule: plan.rule ?? '',
    dMoney: plan.money,
  }
}

/** Converts the notice on a rate plan to the props of `hotel-room-detail`, the sheet that shows it. */
export const noticeTexts = ({ dTitle, dType, dPayType, dRule, dMoney }: Partial<PlanNotice> = {}) => ({
  title: dTitle,
  paytype: dType,
  paydata: dPayType,
  quitrule: dRule,
  moneytxt: dMoney,
})

/**
 * Returns lines for the prop `datas` of the widget `home-info`: the room's equipment, if it has any, and whether it has
 * a bathtub.
 */
export function roomLines(room: Partial<HotelRoom>): { label: string; text: string }[] {
  const amenities = [
    room.hasTV && '电视 ',
    room.hasBlower && '吹风机 ',
    room.hasSafeBox && '保险箱 ',
    room.hasFridge && '冰箱 ',
    room.hasBottleWater && '免费矿泉水 ',
    room.hasMicrowave && '微波炉 ',
  ].filter(Boolean)
  return [
    ...(amenities.length ? [{ label: '客房设施:', text: amenities.join('') }] : []),
    { label: '浴室:', text: room.hasBathtub ? '浴缸' : '无浴缸' },
  ]
}
