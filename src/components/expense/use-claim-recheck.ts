import { isOneOf } from '#domain/codes/code'
import { useSelection } from '@/composables/lists/use-selection'
import type { SubmitBlocker } from '@/composables/sending/submit-blockers'
import { useShared } from '@/shared'
import { byDate } from '@/widgets/claims/line-texts'
import { claimSnapshot, type ClaimDraft } from './claim-form'
import { reloadOffsets } from './loan-offsets'

/**
 * Returns a function that checks whether the records and loans in the claim form `draft` are still up to date. Records
 * may have been edited, and loans repaid, since the user chose them. Pass it to `useSubmission` as the option `terms`. If
 * something has changed, the form is updated, and the user has to check it before they submit the claim.
 *
 * `hasAllowanceChanged` does the same for the travel allowance: see `useTravelAllowance`.
 */
export function useClaimRecheck(draft: ClaimDraft, hasAllowanceChanged: () => Promise<boolean>) {
  const { api } = useShared()
  const { selected, set, check } = useSelection()

  return async (isRetry: boolean): Promise<SubmitBlocker | undefined> => {
    set(draft.lines)
    let outcome = await check([])
    if (outcome === 'unknown') outcome = await check([], api.requestSilently)
    // If the first try has reached the server, its records are claimed. Send the claim again, with all its records: the
    // server returns its first response, or refuses the claim.
    if (isRetry && !selected.value.length) return undefined
    // A response without data doesn't mean that new records are gone: the server checks them when it receives the claim.
    if (outcome === 'empty')
      set(draft.lines.map((line) => selected.value.find(({ lineId }) => lineId === line.lineId) ?? line))
    if (claimSnapshot(selected.value) !== claimSnapshot(draft.lines)) {
      draft.lines = byDate(selected.value)
      return '消费记录已有变动，请核对后提交'
    }
    if (!isRetry && (await hasAllowanceChanged())) return '差旅补贴已有变动，请核对后提交'

    const loans =
      (await reloadOffsets(api.request, draft.loans)) ??
      (await reloadOffsets(api.requestSilently, draft.loans))
    const areLoansNew = !!loans && JSON.stringify(loans) !== JSON.stringify(draft.loans)
    // The first try may have lowered the balances itself. So keep the loans in the form, and let the user decide.
    if (areLoansNew && !isRetry) {
      draft.loans = loans
      return '关联借款已有变动，请核对后提交'
    }
    const missing = [
      isOneOf(outcome, 'refused', 'unknown') ? '最新消费记录' : '',
      loans && !areLoansNew ? '' : '最新借款单',
    ].filter(Boolean)
    return { missing: missing.map((name) => `${name}（金额可能已变动）`) }
  }
}
