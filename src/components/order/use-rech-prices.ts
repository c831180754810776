import { computed, shallowRef } from 'vue'
import { reasonIn } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { RechKind } from '@/shared/codes/flights'
import { changePrices, feeTotal, loadFees, refundPrices, type FeeQuery, type Fees } from './rech-fees'

/**
 * What it costs to change tickets or to give them back. `asked` tells what is chosen: the fees always belong to what was
 * asked last. `label` is what they are called.
 */
export function useRechPrices(kind: RechKind, label: string, asked: () => FeeQuery) {
  const { api, utils } = useShared()
  const busy = useBusy()
  const latest = useLatestRequest()
  const isChange = kind === 'change'

  /** What was asked last, and the fees once they are known, or why the server won't tell them. */
  const priced = shallowRef<{ asked: FeeQuery; fees?: Fees; error?: string }>()
  let pending: Promise<void> | undefined

  function initPersonPrice(): void {
    const now = asked()
    priced.value = { asked: now }
    let error = ''
    const answer = loadFees(kind, now, async (request) => {
      const fee = await api.request('flyRechCount', request)
      error ||= reasonIn(fee)
      return fee.data
    })
    pending = latest(answer, (fees) => {
      priced.value = { asked: now, fees, error }
      pending = undefined
    })
  }

  /** Nobody is chosen any more: what is still asked for is dropped, and nothing is given back. */
  function clear(): void {
    priced.value = { asked: asked() }
    pending = undefined
    void latest(Promise.resolve(), () => {})
  }

  return {
    priced,
    initPersonPrice,
    clear,
    change: computed(() => priced.value && changePrices(priced.value.asked, priced.value.fees)),
    refund: computed(() => priced.value && refundPrices(priced.value.asked, priced.value.fees)),
    total: computed(() => priced.value?.fees && feeTotal(priced.value.fees)),

    /** Nobody sends an application whose fee he hasn't seen: it comes first, and is asked for again where it is missing. */
    async isPriced(): Promise<boolean> {
      if (!priced.value?.fees && !pending) initPersonPrice()
      const isNews = !!pending
      if (pending) await busy(pending)
      if (!priced.value?.fees) utils.toast(priced.value?.error || `未能获取${label}，请稍后重试`)
      else if (isNews && !isChange) utils.toast(`请核对${label}后提交`)
      return !!priced.value?.fees && (isChange || !isNews)
    },
  }
}
