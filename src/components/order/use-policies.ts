import { useAside } from '@/composables/use-aside'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'

/** The insurance that was bought with some tickets; nothing before that of all is known. */
export function usePolicies(tickets: () => { ticketNo: string }[]) {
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
      const missing = answers.find(({ retCode }) => retCode !== answered.yes)
      return missing ?? { retCode: answered.yes, data: answers.flatMap(({ data }) => data ?? []) }
    },
  )
}
