import { shallowReactive, watch } from 'vue'
import { useShared, type ApprovalHistoryRecord } from '@/shared'
import { loadErrorOf } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

interface ApprovalSteps {
  /** newest first; nothing before they have come */
  nodes?: ApprovalHistoryRecord[]
  /** they could not be had, and may be asked for again */
  isMissing: boolean
  load: () => Promise<void>
}

/** How far the approval of an application has come: asked for with its record, and anew whenever that comes anew. */
export function useApprovalSteps(applyNo: string | undefined, record: () => unknown): ApprovalSteps {
  const { api } = useShared()
  const latest = useLatestRequest()

  async function load(): Promise<void> {
    if (!applyNo) return
    await latest(api.request('approvalHistory', { applyNo }), (answer) => {
      const loadError = loadErrorOf(answer)
      // Old steps could contradict the record above them.
      steps.nodes = loadError ? undefined : (answer.data ?? [])
      steps.isMissing = !!loadError?.canRetry
    })
  }
  const steps = shallowReactive<ApprovalSteps>({ isMissing: false, load })
  void load()
  watch(record, (_, before) => (before || steps.isMissing) && load())
  return steps
}
