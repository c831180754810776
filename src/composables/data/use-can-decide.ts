import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
import { StepState } from '@/shared/codes/approvals'
import { useLatestRequest } from './use-latest-request'

/**
 * Finds out whether an application still waits for the decision of the signed-in approver. `isApprover` says whether
 * the page was opened for a decision. Returns
 * - `canDecide`: a ref. If it is true, show the decision buttons. It is undefined until loaded. If loading fails, it is
 *   true, because the server checks each decision anyway.
 * - `reload()`: updates `canDecide`. Call it after the server has refused a decision: another approver may have been
 *   faster, or the applicant may have withdrawn the application.
 *
 * If `isApprover` is false, `canDecide` is false and nothing is loaded. Don't call `reload` then.
 */
export function useCanDecide(
  applyNo: string,
  isApprover: boolean,
): { canDecide: Ref<boolean | undefined>; reload(): Promise<void> } {
  const { api, utils } = useShared()
  const latest = useLatestRequest()
  const canDecide = ref(isApprover ? undefined : false)

  const reload = () =>
    latest(
      Promise.all([api.requestData('approvalHistory', { applyNo }), utils.readText('username')]),
      ([steps, name]) => {
        // A step without an `assigneeName` is for a position, not for a person: assume that the user has this position.
        canDecide.value =
          !steps?.length ||
          steps.some(({ approveRet, assigneeName, deleteReason }) =>
            assigneeName ? !approveRet && assigneeName === name : deleteReason === StepState.waiting,
          )
      },
    )
  if (isApprover) void reload()
  return { canDecide, reload }
}
