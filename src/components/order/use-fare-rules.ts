import type { FareRules } from '#domain/records/flight'
import { RulesOf } from '@/between-pages/codes'
import { useShared } from '@/shared'

/** Returns a function that opens the page with the change and refund rules of a cabin or of an order's flight. */
export function useFareRules() {
  const { utils } = useShared()
  return ({ changeRule = '', returnRule = '' }: Partial<FareRules> = {}) =>
    utils.openWith('refundRule', { changeRule, returnRule }, 'components/order/change-instruction', {
      index: RulesOf.fare,
    })
}
