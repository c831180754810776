import { watch } from 'vue'
import { usePhone } from '@/phone'
import { StepResult, type Attitude } from '#domain/codes/approvals'
import { RetCode } from '#domain/codes/ret-code'
import type { RequestOf } from '#domain/operations'
import type { ResponseRecord } from '#domain/records/response'
import { limits } from '#domain/rules/limits'
import type { DecisionChannel } from '@/between-pages/approvals'
import { useCanDecide } from '@/composables/data/use-can-decide'
import type { PageData } from '@/composables/data/use-page-data'
import { hasRecentRow } from '@/composables/lists/find-rows'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { usePageParams, useShared } from '@/shared'
import { applications } from './applications'
import { isOutcomeUnknown, settle } from './outcomes'
import { unknownOutcomeText, useBlockingAction } from './use-server-action'

/**
 * The decision as it is sent to the server, without the opinion that the approver types. Some kinds of application need
 * more fields than `applyNo`, `taskId` and `attitude`.
 */
export type Decision = Omit<RequestOf<'workflowApproval'>, 'attitudeDesc'>

/**
 * Returns a function that opens a dialog in which an approver confirms a decision and types an opinion, and then sends
 * both: `decide(decision, summary)`. `summary` is the dialog's text: what the approver decides, and for whom.
 *
 * Once the server has the decision, `decide` resolves to a response: the caller shows its `retMsg`, and closes the page
 * or removes the row. Otherwise `decide` resolves to undefined, and the caller shows nothing: the approver cancelled,
 * or has read why the decision failed. After a refusal, a failure or an unknown outcome, `reload` runs, because the
 * application may have changed.
 */
export function useDecision(reload: () => unknown) {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  /** the typed opinions by application number, so that the approver needn't type them again after an error */
  const opinions = new Map<string, string>()
  /**
   * For each application number, the first decision whose response was lost or reported a failure. The server may have
   * saved this decision, and then refuses all later ones.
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

      const isDone = async () => {
        const [done, steps, name] = await Promise.all([
          hasRecentRow(
            (page, limit) => api.request('approvalDone', { page, limit }),
            (task) => task.taskId,
            taskId,
          ),
          api.requestData('approvalHistory', { applyNo }),
          utils.readText('username'),
        ])
        // Check which decision was saved: the approver may have decided differently on another phone.
        const ownSteps = steps?.filter(({ assigneeName }) => assigneeName === name)
        const isRejected = ownSteps?.some(({ approveRet }) => approveRet === StepResult.rejected)
        const isSame = unconfirmedDecisions.get(applyNo) === attitude && isRejected === !Number(attitude)
        return steps && isSame && done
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
  /** the channel on which the list of open tasks receives the decision */
  channel: DecisionChannel
  /** whether the page was opened for a decision, and not only to read the application */
  isApprover: boolean
  /**
   * the data of the application on this page, from `usePageData`. After a refusal, a failure or an unknown outcome,
   * this data and the list of open tasks are reloaded.
   */
  record: PageData<unknown>
  /**
   * The toast after a success, "" for no toast. By default it is the server's message after an approval, and
   * 操作成功，审批已驳回 after a rejection.
   */
  successText?: string
}

/**
 * For a page on which an approver decides on one application or order. The list of open tasks opens this page with the
 * page parameters `no`, `taskId` and `index`.
 */
export function usePageDecision({ channel, isApprover, record, successText }: PageDecision) {
  const { utils } = useShared()
  const list = usePhone().channel(channel)
  const reloadList = () => list.post({ index, mustReload: true })
  const decide = useDecision(() => {
    reloadList()
    return record.load()
  })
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
  const canDecide = useCanDecide(applyNo, isApprover, record)
  // The list still has the task if it was withdrawn, or decided on another device.
  watch(canDecide, (isOpen) => isOpen || reloadList())

  return {
    /** whether to show the decision buttons: see `useCanDecide` */
    canDecide,
    /**
     * Lets the approver confirm the decision, and sends it: see `useDecision`. `fields` are additional fields of the
     * request. After a success, removes the task from the list and closes the page. Otherwise the page stays open.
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
