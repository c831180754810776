import { computed, ref } from 'vue'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { CompanySetting } from '@/shared/codes/company'

/**
 * The day by which a loan that is applied for today has to be repaid: today, until the company's term is known. A form
 * that is still open in the morning has another one.
 */
export function useRepayDate() {
  const { api, utils } = useShared()
  const today = useToday()
  const term = ref(0)
  const planRepayDate = computed(() => {
    const day = today.value
    return term.value ? utils.getPayDate(term.value) : day
  })
  let isKnown = false
  async function load() {
    const { retCode, data } = await api.ask('configQuery', { code: [CompanySetting.loanTerm] })
    isKnown = retCode === answered.yes
    term.value = Number.parseInt(data?.[CompanySetting.loanTerm] ?? '', 10) || 0
  }
  const asked = load()
  return {
    planRepayDate,
    /** Nothing goes out with a date that only stands for the term. What couldn't be had is asked for again each time. */
    async ready(): Promise<string | undefined> {
      await asked
      if (!isKnown) await load()
      return isKnown ? undefined : '未能获取还款期限，请稍后重试'
    },
  }
}
