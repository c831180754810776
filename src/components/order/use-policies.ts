import { loadErrorOf } from '@/composables/data/use-error-toast'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf } from '@/shared/outcomes'

/**
 * Loads the insurance policies of all `tickets`, and reloads them when `tickets` returns other ones. Returns a ref with
 * all policies in one list. It is `undefined` until all of them have loaded, and if there are no tickets.
 *
 * No error is shown. If the server fails or doesn't respond, the requests are repeated automatically. If the server
 * refuses the request for one ticket, the ref stays `undefined`. Set `allowMissing` to get the policies of the other
 * tickets in this case.
 */
export function usePolicies(tickets: () => { ticketNo: string }[], { allowMissing = false } = {}) {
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
