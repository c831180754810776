import { usePhone } from '@/phone'
import { applications, type ApplicationKind } from '@/composables/sending/applications'
import { usePageParams, useShared } from '@/shared'
import { Role } from '@/shared/codes/approvals'

/**
 * The page of one application: who looks at it, and where the way back leads. All of them are opened with the same
 * parameters. Once the application has been submitted anew there is nothing left to do here, and the page closes.
 */
export function useApplicationPage(kind: ApplicationKind) {
  const phone = usePhone()
  const { utils } = useShared()
  const { no, role, from } = usePageParams(applications[kind].detail)

  function onBack() {
    // Opened from the result page of a form: on an iPhone both still lie beneath this page.
    if (from === 'done' && phone.environment.platform === 'iOS') phone.native.pop.popToView(2)
    else utils.pop()
  }
  phone.channel(applications[kind].lists).listen(({ data }) => {
    if (data.no === no) onBack()
  })

  return {
    no,
    /** the applicant's own view */
    isOwn: !role,
    /** the view of an approver who still has to decide */
    isApprover: role === Role.decides && from !== 'msg',
    /** who comes from a message only reads */
    isMessage: from === 'msg',
    onBack,
  }
}
