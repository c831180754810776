import type { SubmitBlocker } from '@/composables/forms/use-optional-data'
import { useSelection } from '@/composables/lists/use-selection'
import { useShared } from '@/shared'
import { byDate } from '@/widgets/claims/line-texts'
import { claimSnapshot, type ClaimDraft } from './claim-form'
import { reloadOffsets } from './loan-offsets'

/**
 * Returns a function that reloads the claim's records and loans, and updates `draft`. Call it before submitting: they
 * may have changed on another phone, or here if a response was lost. The server would then claim other amounts than the
 * form shows, or refuse the claim every time.
 *
 * The function returns promises for `ready` of `useSubmission`. They resolve to `undefined`, or to what prevents the
 * submission: a message if something has changed, or the data that couldn't be loaded, after one silent retry.
 */
export function useClaimRecheck(draft: ClaimDraft) {
  const { api, business } = useShared()
  const { selected, set, check } = useSelection()

  async function checkLines(): Promise<SubmitBlocker | undefined> {
    set(draft.lines)
    let outcome = await check([])
    if (outcome === 'unknown') outcome = await check([], api.requestSilently)
    if (outcome === 'unknown') return { missing: '最新消费记录' }
    // If the server has refused or has no records, there is nothing to compare with: leave the check to the server.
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
    // If the records have changed, the user has to check those first. The loans are reloaded at the next try.
    return [lines, lines.then((blocker) => (typeof blocker === 'string' ? undefined : checkLoans()))]
  }
}
