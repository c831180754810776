import { usePhone } from '@/phone'

/**
 * Loads data when the page opens, and again each time the user comes back to it. Calls `load`, and then `onResponse`
 * with the result. A result that arrives after a newer one is ignored.
 *
 * If loading fails, `load` has to resolve to undefined, as the function `dataOrEmpty` does. The page then keeps its old
 * data: `onResponse` isn't called. After 2 seconds, `load` runs once more.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const phone = usePhone()
  let count = 0
  let newest = 0
  async function reload(isRetry = false): Promise<void> {
    const thisRequest = ++count
    const response = await load()
    if (response === undefined && !isRetry) phone.after(2000, () => void reload(true))
    if (response === undefined || thisRequest < newest) return
    newest = thisRequest
    onResponse(response)
  }
  phone.onAppear(() => reload())
}
