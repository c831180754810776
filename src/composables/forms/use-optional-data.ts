import { useRequestWithRetry } from '@/composables/data/use-request-with-retry'
import type { SubmitBlocker } from '@/composables/sending/submit-blockers'
import { useShared, type Api } from '@/shared'

/**
 * For data that a form should have, but can be submitted without, such as the travel allowance. `name` is the data's
 * name in messages, such as 差旅补贴.
 *
 * `fetchData(request)` has to load the data with the function `request`, which is like `api.request`. It resolves to
 * false if the outcome is unknown, and otherwise to true, even if the server has no data.
 */
export function useOptionalData(name: string, fetchData: (request: Api['request']) => Promise<boolean>) {
  const { api } = useShared()
  const request = useRequestWithRetry()
  let isKnown = Promise.resolve(true)
  return {
    /**
     * Loads the data, and resolves to the result of `fetchData`. Call it when the form opens, but only if the form
     * needs the data: without this call, `ready` resolves to undefined at once.
     */
    load: () => (isKnown = fetchData(request)),
    /**
     * Waits for the data. If loading has failed, tries once more, without error messages. Call it when the user submits
     * the form, and pass its promise to `useSubmission` (option `ready`) or `useSubmitBlockers`.
     */
    async ready(): Promise<SubmitBlocker | undefined> {
      if (!(await isKnown)) isKnown = fetchData(api.requestSilently)
      return (await isKnown) ? undefined : { missing: name }
    },
  }
}
