import { computed, ref } from 'vue'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'
import { CompanySetting } from '@/shared/codes/company'
import { optionalData } from '@/shared/outcomes'
import { useOptionalData } from './use-optional-data'

/**
 * The day by which a loan that is applied for today has to be repaid: today, until the company's term is known. A form
 * that is still open in the morning has another one.
 */
export function useRepayDate() {
  const { utils } = useShared()
  const today = useToday()
  const term = ref(0)
  const planRepayDate = computed(() => {
    const day = today.value
    return term.value ? utils.getPayDate(term.value) : day
  })
  const { load, ready } = useOptionalData('还款期限', async (ask) => {
    const settings = await optionalData(ask('configQuery', { code: [CompanySetting.loanTerm] }), null)
    term.value = Number.parseInt(settings?.[CompanySetting.loanTerm] ?? '', 10) || 0
    return settings !== undefined
  })
  void load()
  return { planRepayDate, ready }
}
