import { computed, ref } from 'vue'
import { CompanySetting } from '#domain/codes/company'
import { addDays, dayText, readDate } from '#domain/dates'
import { useToday } from '@/composables/screen/use-today'
import { optionalData } from '@/shared/outcomes'
import { useOptionalData } from './use-optional-data'

/** Returns the day by which the user must repay a loan that they apply for today. */
export function useRepayDate() {
  const today = useToday()
  const term = ref(0)
  const planRepayDate = computed(() => dayText(addDays(readDate(today.value), term.value)))
  const { load, ready } = useOptionalData('还款期限', async (request) => {
    const settings = await optionalData(request('configQuery', { code: [CompanySetting.loanTerm] }), null)
    term.value = Number.parseInt(settings?.[CompanySetting.loanTerm] ?? '', 10) || 0
    return settings !== undefined
  })
  void load()
  return {
    /**
     * the day of the repayment, such as "2024-05-31". It is today until the repayment term has loaded, and if the
     * company's settings have no term.
     */
    planRepayDate,
    /** Waits for the repayment term. See `ready` of `useOptionalData`. */
    ready,
  }
}
