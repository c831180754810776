import { usePhone } from '@/phone'
import { day } from '#domain/dates'
import type { Api } from '@/shared'
import { useRequestWithRetry } from './use-request-with-retry'

/**
 * Loads data when the page opens, and again each time the user comes back to it, also from another app. Calls `load`,
 * and then `onResponse` with the result. A result that arrives after a newer one is ignored.
 *
 * `load` gets the function `request` of `useRequestWithRetry`. If loading fails, `load` has to resolve to undefined, as
 * the function `dataOrEmpty` does. The page then keeps its old data: `onResponse` isn't called.
 */
export function useReloadOnAppear<Response>(
  load: (request: Api['request']) => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const phone = usePhone()
  const request = useRequestWithRetry()
  let count = 0
  let newest = 0
  let timer: number | undefined

  async function reload(): Promise<void> {
    const thisRequest = ++count
    const response = await load(request)
    if (response === undefined || thisRequest < newest) return
    newest = thisRequest
    onResponse(response)
  }

  phone.onAppear(() => {
    // `every` also runs `reload` when the user comes back from another app, for example the next morning.
    timer = phone.every(day, reload)
    return reload()
  })
  phone.onDisappear(() => phone.stop(timer))
}
