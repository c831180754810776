import { useSelection } from '@/composables/lists/use-selection'
import { byDate } from '@/rules/claims/line-texts'
import { useShared } from '@/shared'
import { factsOf, type ClaimDraft } from './claim-form'
import { renewOffsets } from './loan-offsets'

/**
 * Records and loans can have changed on another phone, or here though the answer was lost: the server would claim
 * something else than the form shows, or refuse the claim for ever. Answers what keeps it from being sent.
 */
export function useSureLines(draft: ClaimDraft) {
  const { api, business } = useShared()
  const { selected, set, check } = useSelection()

  async function checkLoans(): Promise<string | undefined> {
    const loans = await renewOffsets(api, draft.loans)
    if (!loans) return '暂时无法核对借款单，请稍后重试'
    if (JSON.stringify(loans) === JSON.stringify(draft.loans)) return undefined
    draft.loans = loans
    return '关联借款已有变动，请核对后提交'
  }

  return async (): Promise<string | undefined> => {
    set(draft.lines)
    const outcome = await check([])
    if (outcome === 'unknown') return '暂时无法核对消费记录，请稍后重试'
    // Without a list to look at the server judges.
    if (outcome !== 'told' || factsOf(selected.value, business) === factsOf(draft.lines, business))
      return checkLoans()
    draft.lines = byDate(selected.value)
    return '消费记录已有变动，请核对后提交'
  }
}
