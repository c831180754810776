import { usePhone } from '@/phone'
import { messageCounters } from '@/composables/data/use-new-messages'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'

/** Signs the user out: nothing of his stays on the phone, and nothing more comes to it. Tells whether he is out. */
export function useSignOut() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const runAction = useServerAction()

  return async (): Promise<boolean> => {
    let isOut = false
    await runAction(
      async () => {
        const answer = await api.requestSilently('logout')
        // The server answers as to somebody whom it doesn't know any more.
        isOut = answer.retCode === RetCode.signedOut
        return answer
      },
      { msg: '正在退出，请稍候', isRepeatable: true, unknownOutcome: '结果未知，请再退出一次' },
    )
    if (!isOut) return false
    void utils.forgetUser()
    native.tagalias.setTagAndAlias([], '')
    native.activity.setBadge(0)
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    return true
  }
}

/** Back to the sign-in page, where everybody begins whose session is over. */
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
