import { shallowReactive, watch } from 'vue'
import { useShared, type ApprovalHistoryRecord } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  nodes?: ApprovalHistoryRecord[]
  canRetry: boolean
  load: () => Promise<void>
}

/**
 * Loads the steps of an application's approval at once, without waiting for the application's data. `applyNo` is the
 * application's number; without it nothing is loaded. `application` returns the application's data, or undefined until
 * they have loaded. Whenever the page reloads the data, the steps are reloaded too.
 *
 * Returns a reactive object:
 * - `nodes`: the steps, newest first. They are undefined until they have loaded, and if loading fails.
 * - `canRetry`: true if loading has failed and a retry may help. Then show a button that calls `load`.
 * - `load()`: loads the steps again.
 */
export function useApprovalSteps(applyNo: string | undefined, application: () => unknown): ApprovalSteps {
  const { api } = useShared()
  const latest = useLatestRequest()

  async function load(): Promise<void> {
    if (!applyNo) return
    await latest(api.request('approvalHistory', { applyNo }), (response) => {
      const loadError = loadErrorOf(response)
      // If the steps can't be reloaded, remove the old ones: they could contradict the reloaded application.
      steps.nodes = loadError ? undefined : (response.data ?? [])
      steps.canRetry = !!loadError?.canRetry
    })
  }
  const steps = shallowReactive<ApprovalSteps>({ canRetry: false, load })
  void load()
  watch(application, (_, before) => (before || steps.canRetry) && load())
  return steps
}
