import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { ApprovalRequests, DecisionChannel } from '@/shared/tables/approvals'
import { once } from './once'
import { useSending } from './use-sending'

/** What is sent, without the opinion that the approver is asked for. */
export type Decision = Omit<ApprovalRequests['workflowApproval'], 'attitudeDesc'>

/** Characters of an opinion that the server takes. */
const longestOpinion = 200

/**
 * Sends a decision. An answer can be lost on its way though the decision has arrived: then it stands among those of
 * the approver, who must not be told for ever that somebody has decided already.
 */
function useSureDecision() {
  const { api } = useShared()
  const unheard = new Map<string, Decision['attitude']>()

  return async (request: ApprovalRequests['workflowApproval']): Promise<ResponseRecord> => {
    const answer = await api.ask('workflowApproval', request)
    const { applyNo, taskId, attitude } = request
    if (['200', '401'].includes(answer.retCode)) return answer
    if (answer.retCode !== '400') unheard.set(applyNo, attitude)
    if (unheard.get(applyNo) !== attitude) return answer
    const decided = await api.get('approvalDone', { page: 1, limit: 10 })
    if (!decided?.items.some((task) => task.taskId === taskId)) return answer
    return { retCode: '200', retMsg: Number(attitude) ? '审批成功' : '审批已驳回' }
  }
}

/**
 * Asks an approver for his opinion and sends his decision. `about` tells him what he decides, and for whom. False when
 * the server refused: the list of what waits is worth another look then. Nothing where the decision didn't arrive, or
 * when he thinks better of it.
 */
export function useDecision() {
  const { native } = usePhone()
  const send = useSending()
  const decide = useSureDecision()
  // By the application: what was typed for it is there again until its decision has been taken.
  const opinions = new Map<string, string>()

  return once(async (decision: Decision, about?: string): Promise<ResponseRecord | false | undefined> => {
    const { applyNo, attitude } = decision
    const { result, msg = '' } = await native.dialog.confirm({
      title: Number(attitude) ? '同意申请' : '驳回申请',
      message: about,
      msg: opinions.get(applyNo),
      limit: longestOpinion,
    })
    if (result !== 'success') return undefined
    opinions.set(applyNo, msg)
    const request = { ...decision, attitudeDesc: msg }
    const sent = decide(request)
    const answer = await send(sent, '正在审批中，请稍候')
    if (!answer) return (await sent).retCode === '400' ? false : undefined
    opinions.delete(applyNo)
    return answer
  })
}

/**
 * The decision on the page of one application. The list of what waits has opened it with the task and with the place
 * of its row: it hears there that the row is settled, and the page closes. `more` is what this kind sends besides,
 * `said` what the approver is told whatever he decided.
 */
export function usePageDecision(channel: DecisionChannel, more: Partial<Decision>, said?: string) {
  const { utils } = useShared()
  const decide = useDecision()
  const list = usePhone().channel(channel)
  const applyNo = utils.getUrlParam('no')
  const taskId = utils.getUrlParam('taskId')
  const index = utils.getUrlParam('index')

  return async (attitude: 0 | 1, about?: string): Promise<void> => {
    const answer = await decide({ applyNo, attitude, ...more, taskId }, about)
    if (answer === false) list.post({ index, isRefused: true })
    if (!answer) return
    utils.toast(said ?? (attitude ? answer.retMsg : '操作成功，审批已驳回'))
    list.post({ index })
    utils.pop()
  }
}
