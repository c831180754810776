import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useOpenTask } from '@/composables/answers/use-open-task'
import { findNewest } from '@/composables/lists/look-through'
import { limits } from '@/rules/limits'
import { useGiven, useShared, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { StepResult } from '@/shared/codes/approvals'
import type { SentWith } from '@/shared/operations'
import type { DecisionChannel } from '@/shared/tables/approvals'
import { applications } from './applications'
import { once } from './once'
import { isUnsure, settle } from './outcomes'
import { unsureText, useBlockingAction } from './use-sending'

/** What is sent, without the opinion that the approver is asked for. */
export type Decision = Omit<SentWith<'workflowApproval'>, 'attitudeDesc'>

/**
 * Asks an approver for his opinion and sends his decision. `about` tells him what he decides, and for whom. Where the
 * server refused it, or nobody knows, the page has a look again.
 */
export function useDecision(lookAgain: () => unknown) {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  // By the application: what was typed for it is there again until its decision has been taken.
  const opinions = new Map<string, string>()
  // The first decision on each whose answer was lost, or told of a failure: it may have been taken. Whoever decides the
  // same again must not be told that somebody was faster.
  const unheard = new Map<string, Decision['attitude']>()

  return once(async (decision: Decision, about?: string): Promise<ResponseRecord | undefined> => {
    const { applyNo, attitude, taskId } = decision
    const { result, msg = '' } = await native.dialog.confirm({
      title: Number(attitude) ? '同意申请' : '驳回申请',
      message: about,
      msg: opinions.get(applyNo),
      limit: limits.opinion.most,
    })
    if (result !== 'success') return undefined
    opinions.set(applyNo, msg)

    const isDone = async () => {
      const [done, steps, name] = await Promise.all([
        findNewest(
          (page, limit) => api.ask('approvalDone', { page, limit }),
          (task) => task.taskId,
          taskId,
        ),
        api.get('approvalHistory', { applyNo }),
        utils.readText('username'),
      ])
      // On another phone he may have decided otherwise since.
      const own = steps?.filter(({ assigneeName }) => assigneeName === name)
      const isRejected = own?.some(({ approveRet }) => approveRet === StepResult.rejected)
      const isSame = unheard.get(applyNo) === attitude && isRejected === !Number(attitude)
      return steps && isSame && done && true
    }
    const decide = async () => {
      const answer = await api.send('workflowApproval', { ...decision, attitudeDesc: msg })
      const mayStand = isUnsure(answer) || answer.retCode === answered.failed
      if (mayStand && !unheard.has(applyNo)) unheard.set(applyNo, attitude)
      return settle(answer, isDone, unheard.has(applyNo))
    }
    const unsure = unsureText('已审批')
    const answer = await act(decide, { msg: '正在审批中，请稍候', unsure, lookAgain })
    if (!answer) return undefined
    opinions.delete(applyNo)
    return { ...answer, retMsg: answer.retMsg ?? (Number(attitude) ? '审批成功' : '审批已驳回') }
  })
}

interface PageDecision {
  /** where the list hears of it that has opened the page */
  channel: DecisionChannel
  /** who only reads isn't offered a decision */
  isApprover: boolean
  /** the application, which is read again when the server refuses */
  record: { data?: unknown; load(): Promise<void> }
  /** what the approver is told whatever he decided */
  said?: string
}

/**
 * The decision on the page of one application, offered while it waits for this approver. The list of what waits has
 * opened the page with the task and with the place of its row: it hears there that the row is settled, and the page
 * closes.
 */
export function usePageDecision({ channel, isApprover, record, said }: PageDecision) {
  const { utils } = useShared()
  const decide = useDecision(() => {
    list.post({ index, isRefused: true })
    return Promise.all([record.load(), look()])
  })
  const list = usePhone().channel(channel)
  const {
    no: applyNo,
    taskId,
    index,
  } = useGiven(
    applications.loan.detail,
    applications.claim.detail,
    applications.trip.detail,
    'components/order/fly-approval',
    'components/order/change-approval',
    'components/hotel/order-approval',
  )
  const { isOpen, look } = useOpenTask(applyNo, isApprover)
  // Whatever made the page read it again may have closed it.
  watch(
    () => record.data,
    (_, before) => before && isApprover && look(),
  )

  return {
    isOpen,
    /** `more` is what this kind sends besides, `about` tells the approver what he decides */
    async onDecide(attitude: 0 | 1, about?: string, more?: Partial<Decision>): Promise<void> {
      const answer = await decide({ applyNo, attitude, ...more, taskId }, about)
      if (!answer) return
      utils.toast(said ?? (attitude ? answer.retMsg : '操作成功，审批已驳回'))
      list.post({ index })
      utils.pop()
    },
  }
}
