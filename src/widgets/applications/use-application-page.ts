import { usePhone } from '@/phone'
import { Role } from '#domain/codes/approvals'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'

/**
 * Reads the page params of the detail page for a loan, claim or trip application. The page closes by itself when the
 * application has been resubmitted.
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
  phone.channel(applications[kind].endedChannel).listen(({ data }) => {
    if (data.no === no) onBack()
  })

  return {
    no,
    /**
     * whether the page shows the application as its applicant sees it. An approver also sees a loan like this after
     * opening it from a claim.
     */
    isOwn: !role,
    /** whether an approver has opened the page to decide. They may have decided already: see `useCanDecide`. */
    isApprover: role === Role.decides && from !== 'msg',
    /**
     * whether the page was opened only to read the application, usually from a message. Then don't offer to withdraw or
     * resubmit the application, even if `isOwn` is true.
     */
    isMessage: from === 'msg',
    /** Closes the page. Call it instead of `utils.pop`, which may leave the submitted form open below this page. */
    onBack,
  }
}
