// Whether a hotel booking needs a guarantee, and its amount. With a guarantee, the company secures a room that the
// guests pay for at the hotel. Prepaid rooms need none. The booking form and the server use the same rules.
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
 * Returns the amount of the guarantee for a booking with this rate plan, in yuan; 0 without a `rule`. Depending on the
 * rule, it is the price of the first night or of all nights. If the first night has no price of its own, the average
 * price is used.
 *
 * The amount is for one room, even if several rooms are booked: don't multiply the amount. Only bookings for which
 * `needsGuarantee` returns true need the guarantee.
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
 * Returns whether the latest arrival is in the period for which the rule requires a guarantee. False if the user hasn't
 * chosen the latest arrival yet, or if the rule has no such period.
 */
export const isLateArrival = (
  rule: GuaranteeRule | undefined,
  { arrivalDate, latestArrival }: Booked,
): boolean =>
  !!rule?.isTimeGuarantee &&
  !!latestArrival &&
  isBetween(arrivalDate, latestArrival, rule.isTomorrow, rule.startTime, rule.endTime)

/**
 * Returns whether a booking needs a guarantee. False without a rule. A rule without conditions requires a guarantee for
 * each booking. Other rules require it if one of their conditions is met:
 * - `isTimeGuarantee`: the latest arrival that the user has chosen is in the rule's period.
 * - `isAmountGuarantee`: the booking is for at most `rule.amount` rooms (预订2间及以内需担保). Small bookings need the
 *   guarantee, large ones don't.
 */
export const needsGuarantee = (rule: GuaranteeRule | undefined, booked: Booked): boolean =>
  !!rule &&
  (!isConditional(rule) ||
    isLateArrival(rule, booked) ||
    (rule.isAmountGuarantee && rule.amount >= booked.rooms))
