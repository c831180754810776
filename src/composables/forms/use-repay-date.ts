import { computed, ref } from 'vue'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'
import { CompanySetting } from '@/shared/codes/company'
import { help } from '@/shared/outcomes'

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
  /** Answers whether it is known what the company has set. */
  async function load(): Promise<boolean> {
    const settings = await help(api.ask('configQuery', { code: [CompanySetting.loanTerm] }), null)
    term.value = Number.parseInt(settings?.[CompanySetting.loanTerm] ?? '', 10) || 0
    return settings !== undefined
  }
  let asked = load()
  return {
    planRepayDate,
    /** Nothing goes out with a date that only stands for the term. What couldn't be had is asked for again each time. */
    async ready(): Promise<string | undefined> {
      const isKnown = (await asked) || (await (asked = load()))
      return isKnown ? undefined : '未能获取还款期限，请稍后重试'
    },
  }
}
