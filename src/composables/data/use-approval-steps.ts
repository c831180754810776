import { shallowReactive, watch } from 'vue'
import { useShared, type ApprovalHistoryRecord } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  /** newest first; undefined until loaded, and after a failure */
  nodes?: ApprovalHistoryRecord[]
  /** loading has failed, and a retry may help: call `load` */
  isMissing: boolean
  load: () => Promise<void>
}

/**
 * Loads the steps of an application's approval: at once, and again whenever the application has been loaded again.
 * `application` returns its data. Loads nothing without an `applyNo`.
 */
export function useApprovalSteps(applyNo: string | undefined, application: () => unknown): ApprovalSteps {
  const { api } = useShared()
  const latest = useLatestRequest()

  async function load(): Promise<void> {
    if (!applyNo) return
    await latest(api.request('approvalHistory', { applyNo }), (response) => {
      const loadError = loadErrorOf(response)
      // Old steps could contradict the reloaded application.
      steps.nodes = loadError ? undefined : (response.data ?? [])
      steps.isMissing = !!loadError?.canRetry
    })
  }
  const steps = shallowReactive<ApprovalSteps>({ isMissing: false, load })
  void load()
  watch(application, (_, before) => (before || steps.isMissing) && load())
  return steps
}
