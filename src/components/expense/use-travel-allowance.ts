import { reactive, watch } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'
import { optionalData } from '@/shared/outcomes'
import type { Allowance } from '@/shared/records/claim'
import type { PassedLine } from '@/shared/records/line'
import { withChange } from '@/widgets/claims/allowances'

const none = { allowanceAmount: 0, detail: [] }

/**
 * Returns the travel allowance that the server calculates from a claim's records. It is loaded again whenever `lines`
 * returns another list. Wait for `ready` before using it: while it loads, `allowance` is empty, so that the user can't
 * correct rows that are about to be replaced.
 */
export function useTravelAllowance(lines: () => readonly PassedLine[]) {
  const { utils } = useShared()
  const latest = useLatestRequest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[] })
  let isCorrected = false

  const { load, ready } = useOptionalData('差旅补贴', async (request) => {
    assign(allowance, { amount: 0, records: [] })
    const reimLines = lines().map(({ lineId }) => ({ lineId }))
    const calculated = reimLines.length
      ? optionalData(request('reimGetCount', { reimLines }), none)
      : Promise.resolve(none)
    await latest(calculated, (result) => {
      assign(allowance, { amount: result?.allowanceAmount || 0, records: result?.detail ?? [] })
      if (isCorrected && allowance.records.length) utils.toast('差旅补贴已重新计算，请核对')
      if (result) isCorrected = false
    })
    return !!(await calculated)
  })
  watch(lines, load)

  return {
    allowance,
    /** Applies a change from the editor. It is lost when the allowance is calculated again: a toast then says so. */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    /** Waits for the allowance and, if it failed to load, retries once. Returns what is missing if that fails too. */
    ready,
  }
}
