import { shallowReactive, watch } from 'vue'
import type { ApprovalHistoryRecord } from '#domain/records/shared'
import { useShared } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  /** the steps, newest first; undefined until they have loaded, and if loading fails */
  nodes?: ApprovalHistoryRecord[]
  /** whether loading has failed and a retry may help: then show a button that calls `load` */
  canRetry: boolean
  load: () => Promise<void>
}

/**
 * Loads the steps of an application's approval at once, without waiting for the application's data. Without `applyNo`,
 * nothing is loaded. The result is reactive.
 *
 * `application` returns the application's data, or undefined until they have loaded. Whenever the page reloads the
 * data, the steps are reloaded too.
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
