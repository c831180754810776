// Whether a booking needs a guarantee, and how much it is. Only rooms that are paid at the hotel ever need one; the
// company pays it. The server judges an order by the same rules as the form that it comes from.
import { StayPayment } from '../../shared/codes/hotels'
import type { GuaranteeRule, PricedPlan } from '../../shared/records/hotel'
import { isBetween } from '../../shared/utils/dates'

type Plan = Pick<
  PricedPlan,
  'paymentType' | 'guaranteeRuleIds' | 'nightlyRates' | 'averageRate' | 'totalRate'
>

export const guaranteeRuleOf = (plan: Plan, rules?: GuaranteeRule[]): GuaranteeRule | undefined =>
  plan.paymentType === StayPayment.atHotel && plan.guaranteeRuleIds
    ? rules?.find(({ guranteeRuleId }) => guranteeRuleId === plan.guaranteeRuleIds)
    : undefined

type Conditions = Pick<GuaranteeRule, 'isTimeGuarantee' | 'isAmountGuarantee'>

/** It depends on the hour of arrival, on the number of rooms, or on both. */
export const isConditional = ({ isTimeGuarantee, isAmountGuarantee }: Conditions): boolean =>
  isTimeGuarantee || isAmountGuarantee

/** The guarantee of one room, however many are booked. A night whose own price isn't told costs the average. */
export function guaranteeAmount(
  { nightlyRates, averageRate, totalRate }: Plan,
  rule?: GuaranteeRule,
): number {
  if (rule?.guaranteeType === 'FirstNightCost') return nightlyRates[0]?.member ?? averageRate
  return rule?.guaranteeType === 'FullNightCost' ? totalRate : 0
}

interface Booked {
  arrivalDate: string
  /** nothing before it has been chosen */
  latestArrival?: string
  rooms: number
}

/** An arrival in the window of the rule. */
export const isLateArrival = (
  rule: GuaranteeRule | undefined,
  { arrivalDate, latestArrival }: Booked,
): boolean =>
  !!rule?.isTimeGuarantee &&
  !!latestArrival &&
  isBetween(arrivalDate, latestArrival, rule.isTomorrow, rule.startTime, rule.endTime)

/** Either the time or the number of rooms is reason enough. */
export const needsGuarantee = (rule: GuaranteeRule | undefined, booked: Booked): boolean =>
  !!rule &&
  (!isConditional(rule) ||
    isLateArrival(rule, booked) ||
    (rule.isAmountGuarantee && rule.amount >= booked.rooms))
