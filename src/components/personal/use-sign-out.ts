import { usePhone } from '@/phone'
import { messageCounters } from '@/composables/data/use-new-messages'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'

/**
 * Returns a function that signs the user out, removes their data from the phone and stops their push messages. It
 * resolves to false, and changes nothing on the phone, if the server hasn't ended the session; the user has then read
 * why.
 */
export function useSignOut() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const runAction = useServerAction()

  return async (): Promise<boolean> => {
    let isSignedOut = false
    await runAction(
      async () => {
        const response = await api.requestSilently('logout')
        // After ending the session, the server responds as to any request without one.
        isSignedOut = response.retCode === RetCode.signedOut
        return response
      },
      { msg: '正在退出，请稍候', isRepeatable: true, unknownOutcome: '结果未知，请再退出一次' },
    )
    if (!isSignedOut) return false
    void utils.forgetUser()
    native.tagalias.setTagAndAlias([], '')
    native.activity.setBadge(0)
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    return true
  }
}

/**
 * Returns a function that removes the session from the phone, closes all pages and opens the sign-in page. Call it
 * after signing out, or after a change of password or mobile number.
 */
export function useReturnToSignIn() {
  const { environment, native } = usePhone()
  const { utils } = useShared()

  return (): void => {
    void utils.remove('token')
    if (environment.platform !== 'android') return utils.closeAll()
    utils.popAll()
    utils.pop()
    native.activity.start()
  }
}
