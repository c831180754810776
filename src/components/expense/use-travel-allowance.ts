import { reactive, watch } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'
import { optionalData } from '@/shared/outcomes'
import type { Allowance } from '@/shared/records/claim'
import type { PassedLine } from '@/shared/records/line'
import { withChange } from '@/widgets/claims/allowances'

const none = { allowanceAmount: 0, detail: [] }

/**
 * The travel allowance that the server reckons from the records of a journey, anew whenever they change. Until it is
 * known there are no rows: nobody corrects what is about to be replaced.
 */
export function useTravelAllowance(journey: () => readonly PassedLine[]) {
  const { utils } = useShared()
  const latest = useLatestRequest()
  const allowance = reactive({ amount: 0, records: [] as Allowance[] })
  let isCorrected = false

  const { load, ready } = useOptionalData('差旅补贴', async (ask) => {
    assign(allowance, { amount: 0, records: [] })
    const reimLines = journey().map(({ lineId }) => ({ lineId }))
    const told = reimLines.length
      ? optionalData(ask('reimGetCount', { reimLines }), none)
      : Promise.resolve(none)
    await latest(told, (told) => {
      assign(allowance, { amount: told?.allowanceAmount || 0, records: told?.detail ?? [] })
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
