import { useSelection } from '@/composables/use-selection'
import { usePhone } from '@/phone'
import type { ClaimDraft } from './claim-form'

/**
 * A change of a record can have arrived though its answer was lost: then the server would claim another amount than
 * the form shows. Answers what keeps the claim from being sent.
 */
export function useSureLines(draft: ClaimDraft) {
  const { selected, set, check } = useSelection()
  let areUnsure = false
  usePhone()
    .channel('updateconsume')
    .listen(({ data }) => (areUnsure ||= !data.p))

  return async (): Promise<string | undefined> => {
    if (!areUnsure) return undefined
    const shown = JSON.stringify(draft.lines.map(({ lineId, reimAmount }) => [lineId, reimAmount]))
    set(draft.lines)
    if (!(await check([]))) return '暂时无法核对消费记录，请稍后重试'
    areUnsure = false
    draft.lines = [...selected.value]
    const found = JSON.stringify(draft.lines.map(({ lineId, reimAmount }) => [lineId, reimAmount]))
    return found === shown ? undefined : '消费记录已有变动，请核对后提交'
  }
}
