// Whether a hotel booking needs a guarantee, and its amount. Only rooms that are paid for at the hotel can need one,
// and the company pays it. The booking form and the server use the same rules.
import { StayPayment } from '../../shared/codes/hotels'
import type { GuaranteeRule, PricedPlan } from '../../shared/records/hotel'
import { isBetween } from '../../shared/utils/dates'

type Plan = Pick<
  PricedPlan,
  'paymentType' | 'guaranteeRuleIds' | 'nightlyRates' | 'averageRate' | 'totalRate'
>

/**
 * Returns the rule for a plan's guarantee; undefined if the plan never needs one, or if its rule isn't among `rules`.
 */
export const guaranteeRuleOf = (plan: Plan, rules?: GuaranteeRule[]): GuaranteeRule | undefined =>
  plan.paymentType === StayPayment.atHotel && plan.guaranteeRuleIds
    ? rules?.find(({ guranteeRuleId }) => guranteeRuleId === plan.guaranteeRuleIds)
    : undefined

type Conditions = Pick<GuaranteeRule, 'isTimeGuarantee' | 'isAmountGuarantee'>

/**
 * Returns whether a guarantee depends on the time of arrival or on the number of rooms. Otherwise the rule always
 * requires one.
 */
export const isConditional = ({ isTimeGuarantee, isAmountGuarantee }: Conditions): boolean =>
  isTimeGuarantee || isAmountGuarantee

/**
 * Returns the amount of a guarantee by its rule: the price of the first night or of all nights, for one room, however
 * many are booked; 0 without a `rule`. If the first night has no price of its own, it costs the average.
 */
export function guaranteeAmount(
  { nightlyRates, averageRate, totalRate }: Plan,
  rule?: GuaranteeRule,
): number {
  if (rule?.guaranteeType === 'FirstNightCost') return nightlyRates[0]?.member ?? averageRate
  return rule?.guaranteeType === 'FullNightCost' ? totalRate : 0
}

interface Booked {
  arrivalDate: string
  /** undefined until the user has chosen it */
  latestArrival?: string
  rooms: number
}

/**
 * Returns whether the guests may arrive at a time for which the rule requires a guarantee; false until it is chosen.
 */
export const isLateArrival = (
  rule: GuaranteeRule | undefined,
  { arrivalDate, latestArrival }: Booked,
): boolean =>
  !!rule?.isTimeGuarantee &&
  !!latestArrival &&
  isBetween(arrivalDate, latestArrival, rule.isTomorrow, rule.startTime, rule.endTime)

/**
 * Returns whether a booking needs a guarantee. A rule requires one always, or for certain arrival times or numbers of
 * rooms. False without a rule.
 */
export const needsGuarantee = (rule: GuaranteeRule | undefined, booked: Booked): boolean =>
  !!rule &&
  (!isConditional(rule) ||
    isLateArrival(rule, booked) ||
    (rule.isAmountGuarantee && rule.amount >= booked.rooms))
