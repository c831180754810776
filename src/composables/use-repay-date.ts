import { ref } from 'vue'
import { useShared } from '@/shared'

/** The day by which a loan that is applied for today has to be repaid: today, until the company's term is known. */
export function useRepayDate() {
  const { api, utils } = useShared()
  const planRepayDate = ref(utils.getCurrentDate())
  const asked = api.get('configQuery', { code: ['ORG_LOAN_LIMIT_TERM'] }).then((settings) => {
    const term = Number.parseInt(settings?.ORG_LOAN_LIMIT_TERM ?? '', 10)
    if (term) planRepayDate.value = utils.getPayDate(term)
  })
  return { planRepayDate, ready: () => asked }
}
