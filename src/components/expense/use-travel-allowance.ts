import { reactive, watch } from 'vue'
import { assign } from '#domain/assign'
import type { Allowance } from '#domain/records/claim'
import type { PassedLine } from '#domain/records/line'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { useShared } from '@/shared'
import { optionalData } from '@/shared/outcomes'
import { withChange } from '@/widgets/claims/allowances'

const none = { allowanceAmount: 0, detail: [] }

/**
 * Returns the travel allowance that the server calculates from the records of a claim. `lines` returns these records.
 * The allowance is loaded each time `lines` returns a new array, but not at first: so call `useTravelAllowance` before
 * the form gets its records.
 *
 * Set `isResubmission` if the form resubmits a rejected claim. The user may have corrected the allowance of that claim,
 * so a toast asks them to check the new one.
 */
export function useTravelAllowance(lines: () => readonly PassedLine[], isResubmission: boolean) {
  const { api, utils } = useShared()
  const latest = useLatestRequest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[], isOffered: false })
  let isCorrected = isResubmission
  const lineIds = () => lines().map(({ lineId }) => ({ lineId }))

  const { load, ready } = useOptionalData('差旅补贴', async (request) => {
    // Remove the old rows at once, so that the user can't change rows that are about to be replaced.
    assign(allowance, { amount: 0, records: [], isOffered: false })
    const reimLines = lineIds()
    const calculated = reimLines.length
      ? optionalData(request('reimGetCount', { reimLines }), none)
      : Promise.resolve(none)
    await latest(calculated, (result) => {
      const records = result?.detail ?? []
      assign(allowance, { amount: result?.allowanceAmount || 0, records, isOffered: records.length > 0 })
      if (isCorrected && allowance.records.length) utils.toast('差旅补贴已重新计算，请核对')
      if (result) isCorrected = false
    })
    return !!(await calculated)
  })
  watch(lines, load)

  return {
    /**
     * the total (`amount`), and a row for each person (`records`): 0 and `[]` until they have loaded. Wait for `ready`
     * before you read them. `isOffered` stays true if the user deletes all rows, so that they can add one again.
     */
    allowance,
    /**
     * Applies the result of the page `edit-travel-allowance` to `records`. `amount` stays the total from the server. If
     * the allowance is loaded again, the user's changes are lost, and a toast asks the user to check the new rows.
     */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    ready,
    /**
     * Returns whether the server now calculates another total, and then shows the new allowance. The total can change
     * although the form shows the same records: by the time of a journey, or by the company's daily amount.
     */
    async hasChanged(): Promise<boolean> {
      // If the user has deleted all rows, the claim's total still includes `amount`.
      if (!allowance.amount && !allowance.records.length) return false
      const { data } = await api.requestSilently('reimGetCount', { reimLines: lineIds() })
      if (!data || (data.allowanceAmount || 0) === allowance.amount) return false
      await load()
      return true
    },
  }
}
