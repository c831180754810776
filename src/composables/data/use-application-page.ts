import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * Returns the number of the application that the page shows, who is viewing it, and what the Back button does. The
 * detail pages of all kinds share these page parameters. The page closes once its application has been resubmitted.
 */
export function useApplicationPage(kind: ApplicationKind) {
  const phone = usePhone()
  const { utils } = useShared()
  const { no, role, from } = usePageParams(applications[kind].detail)

  function onBack() {
    // Opened from the result page of a form. On iPhones both are still below this page, and close with it.
    if (from === 'done' && phone.environment.platform === 'iOS') phone.native.pop.popToView(2)
    else utils.pop()
  }
  phone.channel(applications[kind].lists).listen(({ data }) => {
    if (data.no === no) onBack()
  })

  return {
    no,
    /** the applicant is viewing it */
    isOwn: !role,
    /** an approver has opened it to decide */
    isApprover: role === Role.decides && from !== 'msg',
    /** opened from a message, or from elsewhere only to be read */
    isMessage: from === 'msg',
    onBack,
  }
}
