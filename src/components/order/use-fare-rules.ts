import { useShared } from '@/shared'
import { RulesOf } from '@/shared/codes/pages'
import type { FareRules } from '@/shared/records/flight'

/** Opens the rules of just this fare, whatever else has been looked at before. */
export function useFareRules() {
  const { utils } = useShared()
  return ({ changeRule = '', returnRule = '' }: Partial<FareRules> = {}) =>
    utils.openWith('refundRule', { changeRule, returnRule }, 'components/order/change-instruction', {
      index: RulesOf.fare,
    })
}
