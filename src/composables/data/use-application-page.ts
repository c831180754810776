import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * For the detail page of a loan, claim or trip application. Returns what the page's parameters say:
 * - `no` is the application's number.
 * - `isOwn`: the page shows the application to its applicant.
 * - `isApprover`: an approver has opened the page to decide.
 * - `isMessage`: the user can only read the application, in most cases because they have come from a message.
 *
 * Also returns `onBack`. Close the page with it, not with `utils.pop`: on iPhones it also closes the form and its
 * result page if they are still open below. The page closes by itself once the application has been resubmitted.
 */
export function useApplicationPage(kind: ApplicationKind) {
  const phone = usePhone()
  const { utils } = useShared()
  const { no, role, from } = usePageParams(applications[kind].detail)

  function onBack() {
    // If the user has come from the result page of a form, that page and the form are still open below this page on
    // iPhones: close them too.
    if (from === 'done' && phone.environment.platform === 'iOS') phone.native.pop.popToView(2)
    else utils.pop()
  }
  phone.channel(applications[kind].lists).listen(({ data }) => {
    if (data.no === no) onBack()
  })

  return {
    no,
    /** the page shows the application to its applicant */
    isOwn: !role,
    /** an approver has opened the page to decide */
    isApprover: role === Role.decides && from !== 'msg',
    /** the user can only read the application, in most cases because they have come from a message */
    isMessage: from === 'msg',
    onBack,
  }
}
