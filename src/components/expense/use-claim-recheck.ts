import type { SubmitBlocker } from '@/composables/forms/use-optional-data'
import { useSelection } from '@/composables/lists/use-selection'
import { useShared } from '@/shared'
import { byDate } from '@/widgets/claims/line-texts'
import { claimSnapshot, type ClaimDraft } from './claim-form'
import { reloadOffsets } from './loan-offsets'

/**
 * Records and loans can have changed on another phone, or here though the answer was lost: the server would claim
 * something else than the form shows, or refuse the claim for ever. Answers what keeps it from being sent. What nobody
 * could tell is asked for once more, without a word.
 */
export function useClaimRecheck(draft: ClaimDraft) {
  const { api, business } = useShared()
  const { selected, set, check } = useSelection()

  async function checkLines(): Promise<SubmitBlocker | undefined> {
    set(draft.lines)
    let outcome = await check([])
    if (outcome === 'unknown') outcome = await check([], api.requestSilently)
    if (outcome === 'unknown') return { missing: '最新消费记录' }
    // Without a list to look at the server judges.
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
    // One change at a time is read.
    return [lines, lines.then((hold) => (typeof hold === 'string' ? undefined : checkLoans()))]
  }
}
