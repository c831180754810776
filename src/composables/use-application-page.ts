import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/**
 * The page of one application: who looks at it, and where the way back leads. All of them are opened with the same
 * parameters.
 */
export function useApplicationPage() {
  const phone = usePhone()
  const { utils } = useShared()
  const role = utils.getUrlParam('role')
  const from = utils.getUrlParam('from')

  function onBack() {
    // Opened from the result page of a form: on an iPhone both still lie beneath this page, and beneath them the page
    // from which a re-submission began.
    if (from === 'done' && phone.environment.platform === 'iOS')
      phone.native.pop.popToView(utils.getUrlParam('type') === 'detail' ? 3 : 2)
    else utils.pop()
  }
  phone.on('back', onBack)

  return {
    no: utils.getUrlParam('no'),
    /** the applicant's own view */
    isOwn: !role,
    /** the view of an approver who still has to decide */
    isApprover: role === '0' && from !== 'msg',
    /** who comes from a message only reads */
    isMessage: from === 'msg',
    onBack,
  }
}
