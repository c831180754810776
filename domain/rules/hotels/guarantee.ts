// Whether a hotel booking needs a guarantee, and its amount. With a guarantee, the company secures a room that the
// guests pay for at the hotel. Prepaid rooms need none.
import { StayPayment } from '../../codes/hotels'
import { isBetween } from '../../dates'
import type { GuaranteeRule, PricedPlan } from '../../records/hotel'

type Plan = Pick<
  PricedPlan,
  'paymentType' | 'guaranteeRuleIds' | 'nightlyRates' | 'averageRate' | 'totalRate'
>

/**
 * Returns the rule for the guarantee of a rate plan, undefined if the plan never needs a guarantee or its rule isn't
 * among `rules`.
 */
export const guaranteeRuleOf = (plan: Plan, rules?: GuaranteeRule[]): GuaranteeRule | undefined =>
  plan.paymentType === StayPayment.atHotel && plan.guaranteeRuleIds
    ? rules?.find(({ guranteeRuleId }) => guranteeRuleId === plan.guaranteeRuleIds)
    : undefined

type Conditions = Pick<GuaranteeRule, 'isTimeGuarantee' | 'isAmountGuarantee'>

/**
 * Returns whether a rule requires a guarantee only for certain arrival times or numbers of rooms, and not for every
 * booking.
 */
export const isConditional = ({ isTimeGuarantee, isAmountGuarantee }: Conditions): boolean =>
  isTimeGuarantee || isAmountGuarantee

/**
 * Returns the amount of the guarantee in yuan: the price of the first night or of all nights, depending on the rule. If
 * the first night has no price of its own, the average price is used. Returns 0 without a rule.
 *
 * The amount is for the whole booking: don't multiply it by the number of rooms. `needsGuarantee` returns whether the
 * booking needs a guarantee at all.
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
 * Returns whether a booking needs a guarantee; false without a rule. Depending on the rule, these bookings need one:
 * - all bookings
 * - bookings with a late arrival, see `isLateArrival`
 * - bookings of up to `rule.amount` rooms, for a rule such as 预订2间及以内需担保
 */
export const needsGuarantee = (rule: GuaranteeRule | undefined, booked: Booked): boolean =>
  !!rule &&
  (!isConditional(rule) ||
    isLateArrival(rule, booked) ||
    (rule.isAmountGuarantee && rule.amount >= booked.rooms))
