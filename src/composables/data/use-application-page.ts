import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * For the detail page of a loan, claim or trip application. Returns
 * - `no`: the application's number.
 * - `isOwn`: true if the page shows the application to its applicant.
 * - `isApprover`: true if an approver has opened the page to decide.
 * - `isMessage`: true if even the applicant and the approver can only read the application, in most cases because a
 *   message has opened the page. `isOwn` can be true too: don't offer to withdraw or resubmit the application then.
 * - `onBack()`: closes the page. Use it instead of `utils.pop`: on iPhones it also closes the form and its result page
 *   if they are still open below.
 *
 * The page closes by itself once the application has been resubmitted.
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
    /** true if the page shows the application to its applicant */
    isOwn: !role,
    /** true if an approver has opened the page to decide */
    isApprover: role === Role.decides && from !== 'msg',
    /**
     * true if even the applicant and the approver can only read the application, in most cases because a message has
     * opened the page
     */
    isMessage: from === 'msg',
    onBack,
  }
}
