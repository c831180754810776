import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useCanDecide } from '@/composables/data/use-can-decide'
import { findRecentRow } from '@/composables/lists/find-rows'
import { limits } from '@/rules/limits'
import { usePageParams, useShared, type ResponseRecord } from '@/shared'
import { StepResult } from '@/shared/codes/approvals'
import { RetCode } from '@/shared/codes/ret-code'
import type { SentWith } from '@/shared/operations'
import type { DecisionChannel } from '@/shared/tables/approvals'
import { applications } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { isOutcomeUnknown, settle } from './outcomes'
import { unknownOutcomeText, useBlockingAction } from './use-server-action'

/** What is sent, without the opinion that the approver is asked for. */
export type Decision = Omit<SentWith<'workflowApproval'>, 'attitudeDesc'>

/**
 * Asks an approver for his opinion and sends his decision. `about` tells him what he decides, and for whom. Where the
 * server refused it, or nobody knows, the page has a look again.
 */
export function useDecision(reload: () => unknown) {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  // By the application: what was typed for it is there again until its decision has been taken.
  const opinions = new Map<string, string>()
  // The first decision on each whose answer was lost, or told of a failure: it may have been taken. Whoever decides the
  // same again must not be told that somebody was faster.
  const unconfirmedDecisions = new Map<string, Decision['attitude']>()

  return ignoreWhileRunning(
    async (decision: Decision, about?: string): Promise<ResponseRecord | undefined> => {
      const { applyNo, attitude, taskId } = decision
      const { result, msg = '' } = await native.dialog.confirm({
        title: Number(attitude) ? '同意申请' : '驳回申请',
        message: about,
        msg: opinions.get(applyNo),
        limit: limits.opinion.max,
      })
      if (result !== 'success') return undefined
      opinions.set(applyNo, msg)

      const isDone = async () => {
        const [done, steps, name] = await Promise.all([
          findRecentRow(
            (page, limit) => api.request('approvalDone', { page, limit }),
            (task) => task.taskId,
            taskId,
          ),
          api.requestData('approvalHistory', { applyNo }),
          utils.readText('username'),
        ])
        // On another phone he may have decided otherwise since.
        const own = steps?.filter(({ assigneeName }) => assigneeName === name)
        const isRejected = own?.some(({ approveRet }) => approveRet === StepResult.rejected)
        const isSame = unconfirmedDecisions.get(applyNo) === attitude && isRejected === !Number(attitude)
        return steps && isSame && done && true
      }
      const decide = async () => {
        const answer = await api.requestSilently('workflowApproval', { ...decision, attitudeDesc: msg })
        const mayStand = isOutcomeUnknown(answer) || answer.retCode === RetCode.failed
        if (mayStand && !unconfirmedDecisions.has(applyNo)) unconfirmedDecisions.set(applyNo, attitude)
        return settle(answer, isDone, unconfirmedDecisions.has(applyNo))
      }
      const unknownOutcome = unknownOutcomeText('已审批')
      const answer = await act(decide, { msg: '正在审批中，请稍候', unknownOutcome, reload })
      if (!answer) return undefined
      opinions.delete(applyNo)
      return { ...answer, retMsg: answer.retMsg ?? (Number(attitude) ? '审批成功' : '审批已驳回') }
    },
  )
}

interface PageDecision {
  /** where the list hears of it that has opened the page */
  channel: DecisionChannel
  /** who only reads isn't offered a decision */
  isApprover: boolean
  /** the application, which is read again when the server refuses */
  record: { data?: unknown; load(): Promise<void> }
  /** what the approver is told whatever he decided */
  successText?: string
}

/**
 * The decision on the page of one application, offered while it waits for this approver. The list of what waits has
 * opened the page with the task and with the place of its row: it hears there that the row is settled, and the page
 * closes.
 */
export function usePageDecision({ channel, isApprover, record, successText }: PageDecision) {
  const { utils } = useShared()
  const decide = useDecision(() => {
    list.post({ index, isRefused: true })
    return Promise.all([record.load(), reload()])
  })
  const list = usePhone().channel(channel)
  const {
    no: applyNo,
    taskId,
    index,
  } = usePageParams(
    applications.loan.detail,
    applications.claim.detail,
    applications.trip.detail,
    'components/order/fly-approval',
    'components/order/change-approval',
    'components/hotel/order-approval',
  )
  const { canDecide, reload } = useCanDecide(applyNo, isApprover)
  // Whatever made the page read it again may have closed it.
  watch(
    () => record.data,
    (_, before) => before && isApprover && reload(),
  )

  return {
    canDecide,
    /** `more` is what this kind sends besides, `about` tells the approver what he decides */
    async onDecide(attitude: 0 | 1, about?: string, more?: Partial<Decision>): Promise<void> {
      const answer = await decide({ applyNo, attitude, ...more, taskId }, about)
      if (!answer) return
      utils.toast(successText ?? (attitude ? answer.retMsg : '操作成功，审批已驳回'))
      list.post({ index })
      utils.pop()
    },
  }
}
