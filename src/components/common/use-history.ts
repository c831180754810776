import { ref } from 'vue'
import { useShared, type FlowStepRecord } from '@/shared'

/** The approval steps of an application; those of the rejected one that it submits anew stand behind them. */
export function useHistory(grey: '#dcdcdc' | '#e0e0e0' = '#e0e0e0') {
  const { api, business } = useShared()
  const steps = ref<FlowStepRecord[]>()

  async function load(applyNo: string, lastApply?: string): Promise<void> {
    const history = await api.ask('approvalHistory', { applyNo })
    if (history.retCode !== '200') return
    const earlier = lastApply ? await api.ask('approvalHistory', { applyNo: lastApply }) : undefined
    steps.value = business.historySteps(history.data ?? [], grey, earlier?.data)
  }
  return { steps, load }
}
