import { RetCode } from '#domain/codes/ret-code'
import { loadErrorOf } from '@/composables/data/use-error-toast'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'

interface PoliciesOptions {
  /** Set this to get the policies of the other tickets if the server refuses the request for one ticket. */
  allowMissing?: boolean
}

/**
 * Loads the insurance policies of all `tickets`, without error messages. Returns a ref with all policies in one list.
 * The ref is undefined until all policies have loaded, if there are no tickets, and if the server refuses the request
 * for one ticket. For reloads and retries, see `useSecondaryData`.
 */
export function usePolicies(
  tickets: () => { ticketNo: string }[],
  { allowMissing = false }: PoliciesOptions = {},
) {
  const { api } = useShared()
  return useSecondaryData(
    () =>
      tickets()
        .map(({ ticketNo }) => ticketNo)
        .join(),
    async (numbers) => {
      const responses = await Promise.all(
        numbers.split(',').map((ticketNo) => api.requestSilently('flyInsDetail', { ticketNo })),
      )
      const missing = responses.find((response) =>
        allowMissing ? outcomeOf(response) === 'unknown' : loadErrorOf(response),
      )
      return missing ?? { retCode: RetCode.ok, data: responses.flatMap(({ data }) => data ?? []) }
    },
  )
}
