import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useCanDecide } from '@/composables/data/use-can-decide'
import { findRecentRow } from '@/composables/lists/find-rows'
import { limits } from '@/rules/limits'
import { usePageParams, useShared, type ResponseRecord } from '@/shared'
import { StepResult, type Attitude } from '@/shared/codes/approvals'
import { RetCode } from '@/shared/codes/ret-code'
import type { RequestOf } from '@/shared/operations'
import type { DecisionChannel } from '@/shared/tables/approvals'
import { applications } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { isOutcomeUnknown, settle } from './outcomes'
import { unknownOutcomeText, useBlockingAction } from './use-server-action'

/** The decision as it is sent, without the opinion that the approver types. */
export type Decision = Omit<RequestOf<'workflowApproval'>, 'attitudeDesc'>

/**
 * Returns a function that asks an approver for their opinion and sends their decision. `summary` tells them what they
 * decide, and for whom.
 *
 * It returns a response with a message once the server has the decision: the caller shows the message and closes the
 * page or removes the row. Otherwise it returns undefined: the approver cancelled or has read the reason. `reload` runs
 * if the application may have changed: after a refusal, a failure or an unknown outcome.
 */
export function useDecision(reload: () => unknown) {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  /** the typed opinions by application number, offered again until the decision is confirmed */
  const opinions = new Map<string, string>()
  /**
   * For each application the first decision that may have been saved: its response was lost or reported a failure. If
   * the approver repeats it and is refused, the message must not claim that another approver was faster.
   */
  const unconfirmedDecisions = new Map<string, Decision['attitude']>()

  return ignoreWhileRunning(
    async (decision: Decision, summary?: string): Promise<ResponseRecord | undefined> => {
      const { applyNo, attitude, taskId } = decision
      const { result, msg = '' } = await native.dialog.confirm({
        title: Number(attitude) ? '同意申请' : '驳回申请',
        message: summary,
        msg: opinions.get(applyNo),
        limit: limits.opinion.max,
      })
      if (result !== 'success') return undefined
      opinions.set(applyNo, msg)

      /** Returns whether the server has this decision of this approver; undefined if unknown. */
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
        // On another phone the approver may have decided differently in the meantime.
        const ownSteps = steps?.filter(({ assigneeName }) => assigneeName === name)
        const isRejected = ownSteps?.some(({ approveRet }) => approveRet === StepResult.rejected)
        const isSame = unconfirmedDecisions.get(applyNo) === attitude && isRejected === !Number(attitude)
        return steps && isSame && done && true
      }
      const decide = async () => {
        const response = await api.requestSilently('workflowApproval', { ...decision, attitudeDesc: msg })
        const mayHaveArrived = isOutcomeUnknown(response) || response.retCode === RetCode.failed
        if (mayHaveArrived && !unconfirmedDecisions.has(applyNo)) unconfirmedDecisions.set(applyNo, attitude)
        return settle(response, isDone, unconfirmedDecisions.has(applyNo))
      }
      const unknownOutcome = unknownOutcomeText('已审批')
      const response = await act(decide, { msg: '正在审批中，请稍候', unknownOutcome, reload })
      if (!response) return undefined
      opinions.delete(applyNo)
      return { ...response, retMsg: response.retMsg ?? (Number(attitude) ? '审批成功' : '审批已驳回') }
    },
  )
}

interface PageDecision {
  /** the channel that reports the decision to the list of open tasks */
  channel: DecisionChannel
  /** false if the user may only read the application */
  isApprover: boolean
  /** the application that the page shows: loaded again after a refusal */
  record: { data?: unknown; load(): Promise<void> }
  /** the message after a decision of either kind */
  successText?: string
}

/**
 * Lets an approver decide on an application's own page, which a list of open tasks has opened with its task and row
 * index.
 *
 * Returns `canDecide` for the decision buttons (undefined until it is known whether the application waits for this
 * approver), and `onDecide`, which sends a decision, shows the outcome, tells the list to remove the row, and closes
 * the page. After a refusal, a failure or an unknown outcome the page stays open, and both page and list reload.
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
  // When the application is loaded again, another approver may have decided it in the meantime.
  watch(
    () => record.data,
    (_, before) => before && isApprover && reload(),
  )

  return {
    canDecide,
    /** `summary` tells the approver what they decide. `fields` are sent along for this kind of application. */
    async onDecide(attitude: Attitude, summary?: string, fields?: Partial<Decision>): Promise<void> {
      const response = await decide({ applyNo, attitude, ...fields, taskId }, summary)
      if (!response) return
      utils.toast(successText ?? (attitude ? response.retMsg : '操作成功，审批已驳回'))
      list.post({ index })
      utils.pop()
    },
  }
}
