// Whether a booking needs a guarantee, and how much it is. Only rooms that are paid at the hotel ever need one; the
// company pays it.
import type { Business } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import { StayPayment } from '@/shared/codes/hotels'
import type { GuaranteeRule, RatePlan } from '@/shared/records/hotel'

type Plan = Pick<RatePlan, 'paymentType' | 'guaranteeRuleIds' | 'nightlyRates' | 'totalRate'>

export const ruleOf = (plan: Plan, rules: GuaranteeRule[] = []): GuaranteeRule | undefined =>
  plan.paymentType === StayPayment.atHotel && plan.guaranteeRuleIds
    ? rules.find(({ guranteeRuleId }) => String(guranteeRuleId) === String(plan.guaranteeRuleIds))
    : undefined

const isAlways = (rule?: GuaranteeRule) => !!rule && !rule.isTimeGuarantee && !rule.isAmountGuarantee

/** The guarantee of one room, however many are booked. */
export function amountOf({ nightlyRates, totalRate }: Plan, rule?: GuaranteeRule): number {
  if (rule?.guaranteeType === 'FirstNightCost') return nightlyRates[0]?.member ?? 0
  return rule?.guaranteeType === 'FullNightCost' ? totalRate : 0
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
  return getLastTime(arrivalDate, isAlways(rule), from, to, amount)
}

/** Whether an arrival lies in the window of the plan's rule; undefined where the time doesn't matter. */
export function isLate(
  rule: GuaranteeRule | undefined,
  arrivalDate: string,
  latestArrival: string,
  { checkGuranteeTime }: Pick<Business, 'checkGuranteeTime'>,
): boolean | undefined {
  if (!rule?.isTimeGuarantee || !latestArrival) return undefined
  return checkGuranteeTime(arrivalDate, latestArrival, rule.isTomorrow, rule.startTime, rule.endTime)
}

/** Either the time or the number of rooms is reason enough; `rooms` is undefined until the user has set it. */
export const needsGuarantee = (rule: GuaranteeRule | undefined, late: boolean | undefined, rooms?: number) =>
  isAlways(rule) || !!late || (!!rule?.isAmountGuarantee && rooms !== undefined && rule.amount >= rooms)
