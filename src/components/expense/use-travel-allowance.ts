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
 * Returns the travel allowance that the server calculates from the records of a claim:
 * - `allowance` is a reactive object: `amount` is the total, and `records` has a row for each person.
 * - `correct(change)` adds, changes or deletes a row, as the user has done on the page `edit-travel-allowance`.
 *   `amount` stays the total from the server.
 * - `ready()` waits for the allowance. Call it before you read `allowance`, and in the option `ready` of
 *   `useSubmission`.
 *
 * `lines` returns the claim's records. Whenever it returns another array than before, the allowance is loaded, and the
 * user's changes are lost. While it loads, `amount` is 0 and `records` is `[]`, so that the user can't change rows that
 * are about to be replaced.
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
     * Applies a change from the page `edit-travel-allowance` to `allowance.records`. `allowance.amount` stays the total
     * that the server has calculated. If the allowance is loaded again, the change is lost, and a toast asks the user
     * to check the new rows.
     */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    /**
     * Waits for the allowance, and loads it again if that has failed. Call it in the option `ready` of `useSubmission`:
     * if the allowance is still missing, the user is asked whether to submit the claim without it.
     */
    ready,
  }
}
