import { computed, ref } from 'vue'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'
import { CompanySetting } from '@/shared/codes/company'
import { optionalData } from '@/shared/outcomes'
import { useOptionalData } from './use-optional-data'

/**
 * Returns `planRepayDate`, a ref with the date by which a loan must be repaid if the user applies for it today:
 * yyyy-MM-dd. The ref has today's date if the company has no repayment term, and until the term has loaded. So pass
 * `ready()` in the option `ready` of `useSubmission`, which then waits for the term.
 */
export function useRepayDate() {
  const { utils } = useShared()
  const today = useToday()
  const term = ref(0)
  const planRepayDate = computed(() => {
    // `getPayDate` counts from the current day, but isn't reactive. Reading `today` here makes the date change at
    // midnight.
    const day = today.value
    return term.value ? utils.getPayDate(term.value) : day
  })
  const { load, ready } = useOptionalData('还款期限', async (request) => {
    const settings = await optionalData(request('configQuery', { code: [CompanySetting.loanTerm] }), null)
    term.value = Number.parseInt(settings?.[CompanySetting.loanTerm] ?? '', 10) || 0
    return settings !== undefined
  })
  void load()
  return { planRepayDate, ready }
}
