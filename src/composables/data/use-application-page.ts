import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * Reads the page params of the detail page for a loan, claim or trip application. Returns
 * - `no`: the application's number.
 * - `isOwn`: true if the page shows the application as its applicant sees it. An approver also sees a loan like this
 *   after opening it from a claim.
 * - `isApprover`: true if an approver has opened the page to decide. They may have decided already: see `useCanDecide`.
 * - `isMessage`: true if the page was opened only to read the application, usually from a message. Then don't offer to
 *   withdraw or resubmit the application, even if `isOwn` is true.
 * - `onBack()`: closes the page. Call it instead of `utils.pop`: on iPhones, the form and its result page may still be
 *   open below this page, and `onBack` closes them too.
 *
 * The page closes by itself when the application has been resubmitted.
 */
export function useApplicationPage(kind: ApplicationKind) {
  const phone = usePhone()
  const { utils } = useShared()
  const { no, role, from } = usePageParams(applications[kind].detail)

  function onBack() {
    // On iPhones, a form and its result page stay open after the submission. If the user has opened this page from the
    // result page, close both too.
    if (from === 'done' && phone.environment.platform === 'iOS') phone.native.pop.popToView(2)
    else utils.pop()
  }
  phone.channel(applications[kind].lists).listen(({ data }) => {
    if (data.no === no) onBack()
  })

  return {
    no,
    isOwn: !role,
    isApprover: role === Role.decides && from !== 'msg',
    isMessage: from === 'msg',
    onBack,
  }
}
