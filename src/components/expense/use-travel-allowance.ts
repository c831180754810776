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
 * Returns the travel allowance that the server calculates from a claim's records: in `allowance` its total as `amount`,
 * and a row for each person in `records`. `correct` changes these rows. The allowance is loaded again whenever `lines`
 * returns another list. Meanwhile it is empty, so that the user can't correct rows that are about to be replaced. Wait
 * for `ready` before using it.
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
    /**
     * Applies a change from the page `edit-travel-allowance` to `records`; `amount` stays as it is. The change is lost
     * when the allowance is loaded again: a toast then asks the user to check the rows.
     */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    /**
     * Waits for the allowance, and retries once if loading has failed. If that fails too, returns the name of the
     * missing data for `useSubmission`.
     */
    ready,
  }
}
