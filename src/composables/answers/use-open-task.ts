import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
import { StepState } from '@/shared/codes/approvals'
import { useLatest } from './use-latest'

/**
 * Whether an application waits for the signed-in approver: only then he is offered a decision. Somebody else may have
 * been faster, or its applicant has taken it back; undefined until that is known. `look` again when the server has
 * refused one.
 */
export function useOpenTask(
  applyNo: string,
  isApprover: boolean,
): { isOpen: Ref<boolean | undefined>; look(): Promise<void> } {
  const { api, utils } = useShared()
  const latest = useLatest()
  const isOpen = ref(isApprover ? undefined : false)

  const look = () =>
    latest(
      Promise.all([api.get('approvalHistory', { applyNo }), utils.readText('username')]),
      ([steps, name]) => {
        // Where nobody can tell, or nobody is named since a post decides, the server does.
        isOpen.value =
          !steps?.length ||
          steps.some(({ approveRet, assigneeName, deleteReason }) =>
            assigneeName ? !approveRet && assigneeName === name : deleteReason === StepState.waiting,
          )
      },
    )
  if (isApprover) void look()
  return { isOpen, look }
}
