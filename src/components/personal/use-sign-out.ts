import { useBusy } from '@/composables/use-busy'
import { messageCounters } from '@/composables/use-new-messages'
import { useRefusal } from '@/composables/use-refusal'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** Signs the user out: nothing of his stays on the phone, and nothing more comes to it. Tells whether he is out. */
export function useSignOut() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const tellRefusal = useRefusal()

  return async (): Promise<boolean> => {
    const answer = await busy(api.ask('logout'))
    // The server answers as to somebody whom it doesn't know any more.
    if (answer.retCode !== '401') {
      tellRefusal(answer)
      return false
    }
    void utils.forgetUser()
    native.tagalias.setTagAndAlias([], '')
    native.activity.setBadge(0)
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    return true
  }
}

/** Back to the sign-in page, where everybody begins whose session is over. */
export function useWayOut() {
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
