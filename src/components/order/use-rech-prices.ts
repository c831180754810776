import { computed, shallowRef } from 'vue'
import { reasonIn } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { RechKind } from '@/shared/codes/flights'
import { changePrices, feeTotal, loadFees, refundPrices, type FeeQuery, type Fees } from './rech-fees'

/**
 * Loads the fees for changing or refunding tickets, and returns the prices with them. `rech` is the server's word for
 * both. `currentQuery` returns the chosen tickets and, for a change, the new flight. `label` is the name of the fee in
 * messages: 改签费.
 *
 * - `initPersonPrice` loads the fees: nothing is loaded before the first call. Call it whenever the result of
 *   `currentQuery` changes. Responses to earlier calls are then ignored.
 * - `clear` ignores pending responses and sets the refund to ￥0, without a request. Call it in place of
 *   `initPersonPrice` if no passenger is chosen any more.
 * - `ensureFeesSeen` waits for the fees before the application is submitted, and returns whether to go on. If not, a
 *   toast has told the user why: the fees are missing, or the user has to check the fees of a refund first, which have
 *   only just been loaded.
 * - `priced` is a ref with the last `query` and its `fees`, from which the caller builds the application.
 * - `change` and `refund` are refs with the prices to show: see `changePrices` and `refundPrices`. `total` is a ref
 *   with the sum of the fees, `undefined` until they are loaded.
 *
 * All refs are `undefined` until `initPersonPrice` or `clear` has been called.
 */
export function useRechPrices(kind: RechKind, label: string, currentQuery: () => FeeQuery) {
  const { api, utils } = useShared()
  const busy = useBusy()
  const latest = useLatestRequest()
  const isChange = kind === 'change'

  /** the last query, and its `fees` once they have loaded; if that has failed, `error` is the server's message */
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
     * Waits for the fees, or requests them again if they are missing, and returns whether the application can be
     * submitted. Returns false if the fees couldn't be loaded. Also returns false if the fees of a refund have only
     * just been loaded, so that the user checks them first. The page shows the fees of a change in a dialog afterwards.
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
