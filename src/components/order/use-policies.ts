import { useAside } from '@/composables/answers/use-aside'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'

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
      const missing = answers.find(({ retCode }) =>
        mayLack ? retCode === answered.none : retCode !== answered.yes,
      )
      return missing ?? { retCode: answered.yes, data: answers.flatMap(({ data }) => data ?? []) }
    },
  )
}
