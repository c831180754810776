// Whether a hotel booking needs a guarantee, and how much. Only rooms that the guests pay for at the hotel can need
// one: the company then secures the room with this amount. The booking form and the server use the same rules.
import { StayPayment } from '../../shared/codes/hotels'
import type { GuaranteeRule, PricedPlan } from '../../shared/records/hotel'
import { isBetween } from '../../shared/utils/dates'

type Plan = Pick<
  PricedPlan,
  'paymentType' | 'guaranteeRuleIds' | 'nightlyRates' | 'averageRate' | 'totalRate'
>

/**
 * Returns the rule for the guarantee of a rate plan. Undefined if the plan never needs a guarantee, or if its rule
 * isn't among `rules`.
 */
export const guaranteeRuleOf = (plan: Plan, rules?: GuaranteeRule[]): GuaranteeRule | undefined =>
  plan.paymentType === StayPayment.atHotel && plan.guaranteeRuleIds
    ? rules?.find(({ guranteeRuleId }) => guranteeRuleId === plan.guaranteeRuleIds)
    : undefined

type Conditions = Pick<GuaranteeRule, 'isTimeGuarantee' | 'isAmountGuarantee'>

/**
 * Returns whether a rule requires a guarantee only for certain arrival times or numbers of rooms. Without such a
 * condition, it requires a guarantee for each booking.
 */
export const isConditional = ({ isTimeGuarantee, isAmountGuarantee }: Conditions): boolean =>
  isTimeGuarantee || isAmountGuarantee

/**
 * Returns the amount of the guarantee for a rate plan, in yuan; 0 without a `rule`. The rule requires the price of the
 * first night or of all nights. If the first night has no price of its own, the average price is used. The amount is
 * for one room, however many are booked.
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
  /** the latest time at which the guests arrive, yyyy-MM-dd HH:mm; undefined until the user has chosen it */
  latestArrival?: string
  rooms: number
}

/**
 * Returns whether the guests may arrive at a time for which the rule requires a guarantee. False until the user has
 * chosen the latest arrival.
 */
export const isLateArrival = (
  rule: GuaranteeRule | undefined,
  { arrivalDate, latestArrival }: Booked,
): boolean =>
  !!rule?.isTimeGuarantee &&
  !!latestArrival &&
  isBetween(arrivalDate, latestArrival, rule.isTomorrow, rule.startTime, rule.endTime)

/**
 * Returns whether a booking needs a guarantee; false without a rule. A rule without conditions applies to each booking.
 * A rule can have one or both of these conditions, and applies if one of them is met:
 * - The guests may arrive during the rule's period. This isn't met before the user has chosen the latest arrival.
 * - The booking is for `rule.amount` rooms or fewer.
 */
export const needsGuarantee = (rule: GuaranteeRule | undefined, booked: Booked): boolean =>
  !!rule &&
  (!isConditional(rule) ||
    isLateArrival(rule, booked) ||
    (rule.isAmountGuarantee && rule.amount >= booked.rooms))
