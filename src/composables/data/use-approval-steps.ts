import { shallowReactive, watch } from 'vue'
import { useShared, type ApprovalHistoryRecord } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  /** the steps of the approval, newest first; undefined until loaded, and after a failure */
  nodes?: ApprovalHistoryRecord[]
  /** true if loading has failed and a retry with `load` may help */
  canRetry: boolean
  load: () => Promise<void>
}

/**
 * Loads the steps of an application's approval, and loads them again whenever the application has been reloaded:
 * `application` returns the application's data, undefined until it has loaded. Without an `applyNo` nothing is loaded.
 *
 * Returns a reactive object:
 * - `nodes` are the steps, newest first. They are undefined until loaded, and if loading fails.
 * - `canRetry` is true if loading has failed and a retry may help: show a button that calls `load`.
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
