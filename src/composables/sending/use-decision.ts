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

/** The decision as it is sent to the server, without the opinion that the approver types. */
export type Decision = Omit<RequestOf<'workflowApproval'>, 'attitudeDesc'>

/**
 * Returns a function that opens a dialog in which an approver confirms a decision and types an opinion, and then sends
 * both: `decide(decision, summary)`.
 * - `decision` is the request without the opinion: `{ applyNo, taskId, attitude }`, and further fields for some kinds
 *   of application. `attitude` is a code of `Attitude`.
 * - `summary` is the dialog's text: what the approver decides, and for whom.
 *
 * `decide` resolves to a response with a `retMsg` once the server has the decision: the caller shows this message, and
 * closes the page or removes the row. Otherwise it resolves to undefined: the approver cancelled or has read the
 * reason. `reload` runs if the application may have changed: after a refusal, a failure or an unknown outcome.
 */
export function useDecision(reload: () => unknown) {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  /**
   * the opinions that the approver has typed, by application number: the dialog shows them again until the decision is
   * confirmed
   */
  const opinions = new Map<string, string>()
  /**
   * By application number: the approver's first decision whose response was lost or reported a failure. If the server
   * has saved this decision nevertheless, it refuses every later try: `isDone` finds out whether that is the reason.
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

      /** Returns whether the server already has the same decision by this approver; undefined if unknown. */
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
        // The approver may have decided differently on another phone in the meantime, so look at the result of their
        // own steps.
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
  /** the page's data, which is reloaded after a refusal, a failure or an unknown outcome */
  record: { data?: unknown; load(): Promise<void> }
  /**
   * the toast after a decision, "" for no toast; by default the server's message, or 操作成功，审批已驳回 after a
   * rejection
   */
  successText?: string
}

/**
 * For the page of one application, on which an approver can decide. The list of open tasks has opened this page, with
 * the task's id and the row's index as page parameters. Returns
 * - `canDecide`: a ref. If it is true, the page shows the decision buttons. It is undefined until loaded, and false
 *   without `isApprover`.
 * - `onDecide(attitude, summary, fields)`: call it when the approver taps one of the buttons. It asks for an opinion,
 *   in a dialog with the text `summary`, and sends the decision. Some kinds of application need additional `fields` in
 *   the request.
 *
 * After a success, `onDecide` shows `successText` or a default text as a toast, makes the list remove the row, and
 * closes the page. After a refusal, a failure or an unknown outcome the page stays open, and both the list and the
 * page's data (`record`) are reloaded. `channel` connects the page with the list.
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
  // When the application has been reloaded, check again whether it waits for the user: another approver may have
  // decided in the meantime.
  watch(
    () => record.data,
    (_, before) => before && isApprover && reload(),
  )

  return {
    canDecide,
    /**
     * Asks for the approver's opinion and sends the decision. `summary` is the text of the dialog: what the approver
     * decides. `fields` are further fields of the request, which only some kinds of application need.
     */
    async onDecide(attitude: Attitude, summary?: string, fields?: Partial<Decision>): Promise<void> {
      const response = await decide({ applyNo, attitude, ...fields, taskId }, summary)
      if (!response) return
      utils.toast(successText ?? (attitude ? response.retMsg : '操作成功，审批已驳回'))
      list.post({ index })
      utils.pop()
    },
  }
}
