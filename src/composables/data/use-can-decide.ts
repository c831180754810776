import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
import { StepState } from '@/shared/codes/approvals'
import { useLatestRequest } from './use-latest-request'

/**
 * Whether an application waits for the signed-in approver: only then he is offered a decision. Somebody else may have
 * been faster, or its applicant has taken it back; undefined until that is known. `look` again when the server has
 * refused one.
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
        // Where nobody can tell, or nobody is named since a post decides, the server does.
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
