import { ref, type Ref } from 'vue'
import { useShared } from '@/shared'
import { useBusy } from './use-busy'
import { useLatest } from './use-latest'

interface OpenTask {
  /** undefined until it is known */
  isOpen: Ref<boolean | undefined>
  /** the same for a tap: one that comes before it is known waits for it */
  mayDecide(): Promise<boolean>
  look(): Promise<void>
}

/**
 * Whether an application waits for the signed-in approver: only then he is offered a decision. Somebody else may have
 * been faster, or its applicant has taken it back. `look` again when the server has refused one.
 */
export function useOpenTask(applyNo: string, isApprover: boolean): OpenTask {
  const { api, utils } = useShared()
  const latest = useLatest()
  const busy = useBusy({ mayLeave: true })
  const isOpen = ref(isApprover ? undefined : false)
  let looked = Promise.resolve()

  const look = () =>
    (looked = latest(
      Promise.all([api.get('approvalHistory', { applyNo }), utils.readText('username')]),
      ([steps, name]) => {
        // Where nobody can tell, the server decides.
        isOpen.value = !steps || steps.some((step) => !step.approveRet && step.assigneeName === name)
      },
    ))
  if (isApprover) void look()
  return {
    isOpen,
    async mayDecide() {
      if (isOpen.value === undefined) await busy(looked)
      return isOpen.value !== false
    },
    look,
  }
}
