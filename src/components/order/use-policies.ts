import { useAside } from '@/composables/answers/use-aside'
import { lackOf } from '@/composables/answers/use-refusal'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { outcomeOf } from '@/shared/outcomes'

/**
 * The insurance that was bought with some tickets; nothing before that of all is known. It `mayLack` that of tickets for
 * which the server tells none.
 */
export function usePolicies(tickets: () => { ticketNo: string }[], { mayLack = false } = {}) {
  const { api } = useShared()
  return useAside(
    () =>
      tickets()
        .map(({ ticketNo }) => ticketNo)
        .join(),
    async (numbers) => {
      const answers = await Promise.all(
        numbers.split(',').map((ticketNo) => api.send('flyInsDetail', { ticketNo })),
      )
      const missing = answers.find((answer) => (mayLack ? outcomeOf(answer) === 'unknown' : lackOf(answer)))
      return missing ?? { retCode: answered.yes, data: answers.flatMap(({ data }) => data ?? []) }
    },
  )
}
