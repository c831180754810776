import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { once } from './once'
import { useBusy } from './use-busy'

/**
 * Asks an approver for his opinion and sends his decision: 1 to approve, 0 to reject. The answer is undefined when he
 * thinks better of it, or while an earlier decision is still on its way.
 */
export function useDecision() {
  const { native } = usePhone()
  const { api } = useShared()
  const busy = useBusy()
  return once(async (request: (opinion: string) => object): Promise<ResponseRecord | undefined> => {
    const { result, msg = '' } = await native.dialog.confirm()
    if (result !== 'success') return undefined
    return busy(api.ask('workflowApproval', request(msg)), '正在审批中，请稍候')
  })
}

/**
 * The decision on the page of one application. The list of what waits has opened it with the task and with the place
 * of its row: it hears there that the row is settled, and the page closes.
 */
export function usePageDecision(channel: string, more: object) {
  const { utils } = useShared()
  const decide = useDecision()
  const list = usePhone().channel(channel)
  const applyNo = utils.getUrlParam('no')
  const taskId = utils.getUrlParam('taskId')
  const index = utils.getUrlParam('index')

  return async (attitude: 0 | 1): Promise<void> => {
    const answer = await decide((attitudeDesc) => ({ applyNo, attitude, ...more, attitudeDesc, taskId }))
    if (!answer) return
    const isTaken = answer.retCode === '200'
    utils.toast(isTaken && !attitude ? '操作成功，审批已驳回' : answer.retMsg)
    if (!isTaken) return
    list.post({ index })
    utils.pop()
  }
}
