import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { once } from './once'
import { useBusy } from './use-busy'

/**
 * Asks an approver for his opinion and sends his decision. The answer is undefined when he thinks better of it,
 * or while an earlier decision is still on its way.
 */
export function useDecision() {
  const { native } = usePhone()
  const { api } = useShared()
  const busy = useBusy()
  return once(async (request: (opinion: string) => object): Promise<ResponseRecord | undefined> => {
    const { result, msg = '' } = await native.dialog.confirm()
    if (result !== 'success') return undefined
    return busy('正在审批中，请稍候', api.ask('workflowApproval', request(msg)))
  })
}
