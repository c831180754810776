import { computed, shallowRef } from 'vue'
import type { RechKind } from '#domain/codes/flights'
import { reasonIn } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useRequestWithRetry } from '@/composables/data/use-request-with-retry'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { changePrices, feeTotal, loadFees, refundPrices, type FeeQuery, type Fees } from './rech-fees'

interface Priced {
  /** the last result of `currentQuery` */
  query: FeeQuery
  fees?: Fees
  /** the server's message if the fees couldn't be loaded */
  error?: string
}

/**
 * Loads the fees for changing or refunding tickets (`rech` in the API), and returns the prices to show. `currentQuery`
 * returns the chosen tickets and, for a change, the new flight. `label` is the name of the fee in messages, such as
 * 改签费. All refs are undefined until `initPersonPrice` or `clear` has been called.
 */
export function useRechPrices(kind: RechKind, label: string, currentQuery: () => FeeQuery) {
  const { utils } = useShared()
  const request = useRequestWithRetry()
  const busy = useBusy()
  const latest = useLatestRequest()
  const isChange = kind === 'change'

  const priced = shallowRef<Priced>()
  let pending: Promise<void> | undefined

  function initPersonPrice(): void {
    const query = currentQuery()
    priced.value = { query }
    let error = ''
    const loading = loadFees(kind, query, async (ticket) => {
      const response = await request('flyRechCount', ticket)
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
    /** the query and its fees, from which the caller builds the application */
    priced,
    /** Loads the fees. Call it whenever the chosen tickets or the new flight change. */
    initPersonPrice,
    /**
     * Removes the fees. Call it when the form has deselected all passengers after a submission: without passengers,
     * `initPersonPrice` may show an error.
     */
    clear,
    /** the prices to show, see `changePrices` */
    change: computed(() => priced.value && changePrices(priced.value.query, priced.value.fees)),
    /** the prices to show, see `refundPrices` */
    refund: computed(() => priced.value && refundPrices(priced.value.query, priced.value.fees)),
    /** the sum of the fees, undefined until they are loaded */
    total: computed(() => priced.value?.fees && feeTotal(priced.value.fees)),

    /**
     * Loads the fees if they are missing. For a change, always loads them: the request and `priced` contain the reason
     * that the user has typed. Submit the application only if this function resolves to true. Otherwise a toast says
     * why: the fees couldn't be loaded, or the user has to check the new fees of a refund first. For a change, show the
     * fees in a dialog before you submit.
     */
    async ensureFeesSeen(): Promise<boolean> {
      if (isChange || (!priced.value?.fees && !pending)) initPersonPrice()
      const isNew = !!pending
      if (pending) await busy(pending)
      if (!priced.value?.fees) utils.toast(priced.value?.error || `未能获取${label}，请稍后重试`)
      else if (isNew && !isChange) utils.toast(`请核对${label}后提交`)
      return !!priced.value?.fees && (isChange || !isNew)
    },
  }
}
