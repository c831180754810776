import { reactive, watch } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'
import { useShared, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { DataOf } from '@/shared/operations'
import { put } from '@/shared/put'
import type { Allowance } from '@/shared/records/claim'
import type { HandedLine } from '@/shared/records/line'

const none: ResponseRecord<DataOf<'reimGetCount'>> = { retCode: answered.yes }

/**
 * The travel allowance that the server reckons from the records of a journey, anew whenever they change. Until it is
 * known there are no rows: nobody corrects what is about to be replaced.
 */
export function useTravelAllowance(journey: () => readonly HandedLine[]) {
  const { api } = useShared()
  const latest = useLatest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[], isMissing: false })

  function ask(): Promise<void> {
    put(allowance, { amount: 0, records: [], isMissing: false })
    const reimLines = journey().map(({ lineId }) => ({ lineId }))
    return latest(
      reimLines.length ? api.ask('reimGetCount', { reimLines }) : Promise.resolve(none),
      ({ retCode, data }) =>
        put(allowance, {
          amount: data?.allowanceAmount || 0,
          records: data?.detail ?? [],
          isMissing: retCode !== answered.yes,
        }),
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
