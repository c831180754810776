import { ref, watch, type Ref } from 'vue'
import { StepState } from '#domain/codes/approvals'
import { useShared } from '@/shared'
import { useLatestRequest } from './use-latest-request'
import type { PageData } from './use-page-data'

/**
 * Returns a ref that is true while an application waits for the decision of the signed-in approver. Show the decision
 * buttons then. The ref is undefined until loaded. If loading fails, it is true, because the server checks each
 * decision anyway. If `isApprover` is false, the page wasn't opened for a decision: the ref is false, and nothing is
 * loaded.
 *
 * `record` has the application's data. Whenever the page reloads them, the ref is updated too, even if the reload has
 * failed: another approver may have been faster, or the applicant may have withdrawn the application.
 */
export function useCanDecide(
  applyNo: string,
  isApprover: boolean,
  record: Pick<PageData<unknown>, 'loadCount'>,
): Ref<boolean | undefined> {
  const { api, utils } = useShared()
  const latest = useLatestRequest()
  const canDecide = ref(isApprover ? undefined : false)
  if (!isApprover) return canDecide

  const load = () =>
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
  void load()
  watch(
    () => record.loadCount,
    (count) => count > 1 && load(),
  )
  return canDecide
}
