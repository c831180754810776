import { computed, shallowRef } from 'vue'
import { reasonIn } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { RechKind } from '@/shared/codes/flights'
import { changePrices, feeTotal, loadFees, refundPrices, type FeeQuery, type Fees } from './rech-fees'

/**
 * Loads the fees for changing or refunding tickets (`rech` in the API), and returns the prices to show. `currentQuery`
 * returns the chosen tickets and, for a change, the new flight. `label` is the name of the fee in messages: 改签费.
 *
 * - `initPersonPrice()` loads the fees. Call it whenever the result of `currentQuery` changes.
 * - `clear()` sets the refund to ￥0 without a request. If no passenger is chosen any more, call it in place of
 *   `initPersonPrice`.
 * - `ensureFeesSeen()` waits for the fees, and loads them again if they are missing. Call it before you submit the
 *   application, and stop if it resolves to false: a toast has told the user why. For a refund, one reason is that the
 *   user hasn't seen the fees yet.
 * - `priced`, a ref: the last `query` and its `fees`, from which the caller builds the application
 * - `change` and `refund`, refs: the prices to show, see `changePrices` and `refundPrices`
 * - `total`, a ref: the sum of the fees, `undefined` until they are loaded
 *
 * All refs are `undefined` until `initPersonPrice` or `clear` has been called.
 */
export function useRechPrices(kind: RechKind, label: string, currentQuery: () => FeeQuery) {
  const { api, utils } = useShared()
  const busy = useBusy()
  const latest = useLatestRequest()
  const isChange = kind === 'change'

  /** the last query; later also its `fees`, or the server's message (`error`) if they couldn't be loaded */
  const priced = shallowRef<{ query: FeeQuery; fees?: Fees; error?: string }>()
  let pending: Promise<void> | undefined

  function initPersonPrice(): void {
    const query = currentQuery()
    priced.value = { query }
    let error = ''
    const loading = loadFees(kind, query, async (request) => {
      const response = await api.request('flyRechCount', request)
      error ||= reasonIn(response)
      return response.data
    })
    pending = latest(loading, (fees) => {
      priced.value = { query, fees, error }
      pending = undefined
    })
  }

  function clear(): void {
    priced.value = { query: currentQuery() }
    pending = undefined
    void latest(Promise.resolve(), () => {})
  }

  return {
    priced,
    initPersonPrice,
    clear,
    change: computed(() => priced.value && changePrices(priced.value.query, priced.value.fees)),
    refund: computed(() => priced.value && refundPrices(priced.value.query, priced.value.fees)),
    total: computed(() => priced.value?.fees && feeTotal(priced.value.fees)),

    /**
     * Waits for the fees, and loads them again if they are missing. Resolves to true if the application can be
     * submitted. If it can't, a toast says why: the fees couldn't be loaded, or the user has to check the fees of a
     * refund, which have only just been loaded. For a change, the page shows the fees in a dialog afterwards.
     */
    async ensureFeesSeen(): Promise<boolean> {
      if (!priced.value?.fees && !pending) initPersonPrice()
      const isNew = !!pending
      if (pending) await busy(pending)
      if (!priced.value?.fees) utils.toast(priced.value?.error || `未能获取${label}，请稍后重试`)
      else if (isNew && !isChange) utils.toast(`请核对${label}后提交`)
      return !!priced.value?.fees && (isChange || !isNew)
    },
  }
}
