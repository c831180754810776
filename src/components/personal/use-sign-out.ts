import { usePhone } from '@/phone'
import { RetCode } from '#domain/codes/ret-code'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'

/**
 * Returns a function that signs the user out, without asking them to confirm. It ends the session on the server,
 * removes the user's data from the phone, stops their push messages and resolves to true. If the server refuses or
 * doesn't respond, the function shows a message, changes nothing on the phone and resolves to false.
 *
 * After a success, `api` opens the sign-in page, except on the page `my-settings`: that page calls `useReturnToSignIn`.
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
        // Here, `signedOut` is the normal response: the session has ended.
        isSignedOut = response.retCode === RetCode.signedOut
        return response
      },
      { msg: '正在退出，请稍候', isRepeatable: true, unknownOutcome: '结果未知，请再次退出登录' },
    )
    if (!isSignedOut) return false
    void utils.forgetUser()
    native.tagalias.setTagAndAlias([], '')
    return true
  }
}

/**
 * Returns a function that removes the session's token from the phone, closes all pages and opens the sign-in page. It
 * doesn't end the session on the server. Call it when the server has ended the session: after a change of the password
 * or the mobile number, and on the page `my-settings` after signing out.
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
