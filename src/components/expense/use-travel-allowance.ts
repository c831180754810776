import { reactive, watch } from 'vue'
import { useLatest } from '@/composables/use-latest'
import { useShared } from '@/shared'
import type { Allowance } from '@/shared/records/claim'
import type { HandedLine } from '@/shared/records/line'

/**
 * The travel allowance that the server reckons from the records of a journey, anew whenever they change. Until it is
 * known there are no rows: nobody corrects what is about to be replaced.
 */
export function useTravelAllowance(journey: () => readonly HandedLine[]) {
  const { api } = useShared()
  const latest = useLatest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[], isMissing: false })
  const none = { allowanceAmount: 0, detail: [] }

  function ask(): Promise<void> {
    Object.assign(allowance, { amount: 0, records: [], isMissing: false })
    const reimLines = journey().map(({ lineId }) => ({ lineId }))
    return latest(
      reimLines.length ? api.get('reimGetCount', { reimLines }) : Promise.resolve(none),
      (data) => {
        const { allowanceAmount, detail } = data ?? none
        Object.assign(allowance, { amount: allowanceAmount || 0, records: detail ?? [], isMissing: !data })
      },
    )
  }
  let asked = Promise.resolve()
  watch(journey, () => (asked = ask()))

  return {
    allowance,
    /** Waits for the answer, and asks once more where there was none. */
    async ready(): Promise<string | undefined> {
      await asked
      if (allowance.isMissing) await (asked = ask())
      return allowance.isMissing ? '未能获取差旅补贴，请稍后重试' : undefined
    },
  }
}
