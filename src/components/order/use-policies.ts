import { loadErrorOf } from '@/composables/data/use-error-toast'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf } from '@/shared/outcomes'

/**
 * The insurance that was bought with some tickets; nothing before that of all is known. It `allowMissing` that of tickets for
 * which the server tells none.
 */
export function usePolicies(tickets: () => { ticketNo: string }[], { allowMissing = false } = {}) {
  const { api } = useShared()
  return useSecondaryData(
    () =>
      tickets()
        .map(({ ticketNo }) => ticketNo)
        .join(),
    async (numbers) => {
      const answers = await Promise.all(
        numbers.split(',').map((ticketNo) => api.requestSilently('flyInsDetail', { ticketNo })),
      )
      const missing = answers.find((answer) =>
        allowMissing ? outcomeOf(answer) === 'unknown' : loadErrorOf(answer),
      )
      return missing ?? { retCode: RetCode.ok, data: answers.flatMap(({ data }) => data ?? []) }
    },
  )
}
