import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
import { StepState } from '@/shared/codes/approvals'
import { useLatestRequest } from './use-latest-request'

/**
 * Returns `canDecide`: whether an application still waits for the signed-in approver, and the page shows the decision
 * buttons. Another approver may have been faster, or the applicant may have withdrawn it. `canDecide` is undefined
 * until loaded, true if loading fails, and false if the user isn't an approver. Call `reload` after the server has
 * refused a decision.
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
        // If the steps can't be loaded, or there are none, the decision is offered: the server checks it anyway. A step
        // for a position, not a person, has no `assigneeName`, and counts while it is waiting.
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
