import { shallowReactive, watch } from 'vue'
import { useShared, type ApprovalHistoryRecord } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  /** the steps of the approval, newest first; undefined until loaded, and after a failure */
  nodes?: ApprovalHistoryRecord[]
  /** whether loading has failed and a retry with `load` may help */
  isMissing: boolean
  load: () => Promise<void>
}

/**
 * Loads the steps of an application's approval, and loads them again whenever the application has been reloaded:
 * `application` returns the application's data. Without an `applyNo` nothing is loaded.
 *
 * Returns a reactive object. Its `nodes` are the steps, newest first. They are undefined until loaded, and if loading
 * fails. If `isMissing` is true, the page offers a retry, which calls `load`.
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
      steps.isMissing = !!loadError?.canRetry
    })
  }
  const steps = shallowReactive<ApprovalSteps>({ isMissing: false, load })
  void load()
  watch(application, (_, before) => (before || steps.isMissing) && load())
  return steps
}
