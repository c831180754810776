import { useShared } from '@/shared'
import { RulesOf } from '@/shared/codes/pages'
import type { FareRules } from '@/shared/records/flight'

/**
 * Returns a function that opens the page with the change and refund rules of a fare. Its argument is a cabin or an
 * order's flight: both have these rules in `changeRule` and `returnRule`.
 */
export function useFareRules() {
  const { utils } = useShared()
  return ({ changeRule = '', returnRule = '' }: Partial<FareRules> = {}) =>
    utils.openWith('refundRule', { changeRule, returnRule }, 'components/order/change-instruction', {
      index: RulesOf.fare,
    })
}
