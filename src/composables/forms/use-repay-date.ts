import { computed, ref } from 'vue'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'
import { CompanySetting } from '@/shared/codes/company'
import { optionalData } from '@/shared/outcomes'
import { useOptionalData } from './use-optional-data'

/**
 * Returns `planRepayDate`, a ref with the day by which the user must repay a loan that they apply for today, such as
 * "2024-05-31". Without a repayment term in the company's settings, this is today.
 *
 * The term loads at once, and until then the ref has today's date. So the form has to wait for the term: pass `ready()`
 * in the option `ready` of `useSubmission`. If the term can't be loaded, the user is asked whether to submit the form
 * anyway.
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
