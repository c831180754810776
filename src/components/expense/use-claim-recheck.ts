import type { SubmitBlocker } from '@/composables/forms/use-optional-data'
import { useSelection } from '@/composables/lists/use-selection'
import { useShared } from '@/shared'
import { byDate } from '@/widgets/claims/line-texts'
import { claimSnapshot, type ClaimDraft } from './claim-form'
import { reloadOffsets } from './loan-offsets'

/**
 * Returns a function that checks whether the records and loans in the claim form `draft` are still up to date. Records
 * may have been edited, and loans repaid, since the user chose them. Call the function when the user submits the claim,
 * and add its promises to the option `ready` of `useSubmission`. If something has changed, the form is updated, and the
 * user has to check it before they submit the claim.
 */
export function useClaimRecheck(draft: ClaimDraft) {
  const { api, business } = useShared()
  const { selected, set, check } = useSelection()

  async function checkLines(): Promise<SubmitBlocker | undefined> {
    set(draft.lines)
    let outcome = await check([])
    if (outcome === 'unknown') outcome = await check([], api.requestSilently)
    if (outcome === 'unknown') return { missing: '最新消费记录' }
    // If the server has refused the request or lists no records, submit the claim anyway: the server checks the records
    // again.
    if (
      outcome !== 'data' ||
      claimSnapshot(selected.value, business) === claimSnapshot(draft.lines, business)
    )
      return undefined
    draft.lines = byDate(selected.value)
    return '消费记录已有变动，请核对后提交'
  }

  async function checkLoans(): Promise<SubmitBlocker | undefined> {
    const loans =
      (await reloadOffsets(api.request, draft.loans)) ??
      (await reloadOffsets(api.requestSilently, draft.loans))
    if (!loans) return { missing: '最新借款单' }
    if (JSON.stringify(loans) === JSON.stringify(draft.loans)) return undefined
    draft.loans = loans
    return '关联借款已有变动，请核对后提交'
  }

  return (): Promise<SubmitBlocker | undefined>[] => {
    const lines = checkLines()
    // If the records have changed, the claim isn't submitted now: don't reload the loans.
    return [lines, lines.then((blocker) => (typeof blocker === 'string' ? undefined : checkLoans()))]
  }
}
