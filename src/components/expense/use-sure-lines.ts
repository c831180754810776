import { useSelection } from '@/composables/use-selection'
import type { HandedLine } from '@/shared/records/line'
import type { ClaimDraft } from './claim-form'

const amountsOf = (lines: readonly HandedLine[]) =>
  JSON.stringify(lines.map(({ lineId, reimAmount }) => [lineId, reimAmount]))

/**
 * Records can have changed on another phone, or here though the answer was lost: the server would claim another amount
 * than the form shows, or refuse the claim for ever. Answers what keeps it from being sent.
 */
export function useSureLines(draft: ClaimDraft) {
  const { selected, set, check } = useSelection()

  return async (): Promise<string | undefined> => {
    set(draft.lines)
    if (!(await check([]))) return '暂时无法核对消费记录，请稍后重试'
    if (amountsOf(selected.value) === amountsOf(draft.lines)) return undefined
    draft.lines = [...selected.value]
    return '消费记录已有变动，请核对后提交'
  }
}
