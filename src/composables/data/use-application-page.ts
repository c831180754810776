import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * For the detail page of a loan, claim or trip application. Returns what the page needs from its parameters:
 * - `no` is the application's number.
 * - `isOwn`: the applicant has opened the page.
 * - `isApprover`: an approver has opened the page to decide.
 * - `isMessage`: the page was opened only to read the application, in most cases from a message. It then offers no
 *   actions.
 *
 * Also returns `onBack`, which closes the page. The page also closes by itself once the application has been
 * resubmitted.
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
    /** the applicant has opened the page */
    isOwn: !role,
    /** an approver has opened the page to decide */
    isApprover: role === Role.decides && from !== 'msg',
    /** the page was opened only to read the application, in most cases from a message */
    isMessage: from === 'msg',
    onBack,
  }
}
