import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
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
        // Where nobody can tell, the server decides.
        isOpen.value = !steps || steps.some((step) => !step.approveRet && step.assigneeName === name)
      },
    )
  if (isApprover) void look()
  return { isOpen, look }
}
