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
 * Returns a reactive object whose `nodes` are the steps of an application's approval, newest first. Loads them at once,
 * and again after the application has been reloaded: `application` returns the application's data. Loads nothing
 * without an `applyNo`.
 *
 * If loading fails, `nodes` is undefined. If `isMissing` is true, a retry with `load` may help: the page then offers
 * it.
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
