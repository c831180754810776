import { reactive, watch } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'
import { useHelp } from '@/composables/forms/use-help'
import { useShared } from '@/shared'
import { help } from '@/shared/outcomes'
import { put } from '@/shared/put'
import type { Allowance } from '@/shared/records/claim'
import type { HandedLine } from '@/shared/records/line'
import { withChange } from '@/widgets/claims/allowances'

const none = { allowanceAmount: 0, detail: [] }

/**
 * The travel allowance that the server reckons from the records of a journey, anew whenever they change. Until it is
 * known there are no rows: nobody corrects what is about to be replaced.
 */
export function useTravelAllowance(journey: () => readonly HandedLine[]) {
  const { utils } = useShared()
  const latest = useLatest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[] })
  let isCorrected = false

  const { load, ready } = useHelp('差旅补贴', async (ask) => {
    put(allowance, { amount: 0, records: [] })
    const reimLines = journey().map(({ lineId }) => ({ lineId }))
    const told = reimLines.length ? help(ask('reimGetCount', { reimLines }), none) : Promise.resolve(none)
    await latest(told, (told) => {
      put(allowance, { amount: told?.allowanceAmount || 0, records: told?.detail ?? [] })
      if (isCorrected && allowance.records.length) utils.toast('差旅补贴已重新计算，请核对')
      if (told) isCorrected = false
    })
    return !!(await told)
  })
  watch(journey, load)

  return {
    allowance,
    /** What the user corrects stands until it is reckoned anew: then he is told. */
    correct(change: Parameters<typeof withChange>[1]): void {
      allowance.records = withChange(allowance.records, change)
      isCorrected = true
    },
    ready,
  }
}
