import { reactive, watch } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'
import { withChange } from '@/rules/claims/allowances'
import { useShared } from '@/shared'
import { help } from '@/shared/outcomes'
import { put } from '@/shared/put'
import type { Allowance } from '@/shared/records/claim'
import type { HandedLine } from '@/shared/records/line'

const none = { allowanceAmount: 0, detail: [] }

/**
 * The travel allowance that the server reckons from the records of a journey, anew whenever they change. Until it is
 * known there are no rows: nobody corrects what is about to be replaced.
 */
export function useTravelAllowance(journey: () => readonly HandedLine[]) {
  const { api, utils } = useShared()
  const latest = useLatest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[], isMissing: false })
  let isCorrected = false

  function ask(): Promise<void> {
    put(allowance, { amount: 0, records: [], isMissing: false })
    const reimLines = journey().map(({ lineId }) => ({ lineId }))
    return latest(
      reimLines.length ? help(api.ask('reimGetCount', { reimLines }), none) : Promise.resolve(none),
      (told) => {
        put(allowance, {
          amount: told?.allowanceAmount || 0,
          records: told?.detail ?? [],
          isMissing: !told,
        })
        if (isCorrected && allowance.records.length) utils.toast('差旅补贴已重新计算，请核对')
        if (!allowance.isMissing) isCorrected = false
      },
    )
  }
  let asked = Promise.resolve()
  watch(journey, () => (asked = ask()))

  return {
    allowance,
    /** What the user corrects stands until it is reckoned anew: then he is told. */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    /** Waits for the answer, and asks once more where there was none. */
    async ready(): Promise<string | undefined> {
      await asked
      if (allowance.isMissing) await (asked = ask())
      return allowance.isMissing ? '未能获取差旅补贴，请稍后重试' : undefined
    },
  }
}
