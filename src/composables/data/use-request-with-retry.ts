import { usePhone } from '@/phone'
import type { OperationName } from '#domain/operations'
import { useShared, type Api } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'

/**
 * Returns a function like `api.request`, for data that a page loads by itself and without which it can be used. If the
 * outcome is unknown, the function sends the request once more after 2 seconds, without showing errors again.
 */
export function useRequestWithRetry(): Api['request'] {
  const phone = usePhone()
  const { api } = useShared()

  async function request<Name extends OperationName>(...query: Parameters<typeof api.request<Name>>) {
    const response = await api.request(...query)
    if (outcomeOf(response) !== 'unknown') return response
    await new Promise<void>((resolve) => phone.after(2000, resolve))
    return api.requestSilently(...query)
  }
  return request
}
