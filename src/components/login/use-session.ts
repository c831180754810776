import { usePhone } from '@/phone'
import { RetCode } from '#domain/codes/ret-code'
import type { RequestOf } from '#domain/operations'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useServices } from '@/shared/services'

/** Returns the two steps of a sign-in: call `requestToken` first, and pass the token to `begin`. */
export function useSession() {
  const { alive, environment } = usePhone()
  const { api, utils } = useServices()
  const showError = useErrorToast()

  /**
   * Returns whether the data on this phone belongs to the user who is signing in. Compares the user ids, because a
   * mobile number can be reassigned. If no id is stored, compares the mobile numbers. If the user's profile can't be
   * loaded, shows the error and returns undefined.
   */
  async function isSamePerson(token: string, loginNo: string): Promise<boolean | undefined> {
    const [owner, lastNo] = await Promise.all([utils.readText('userID'), utils.readText('loginNo')])
    if (!owner) return lastNo === loginNo
    const response = await api.requestOwner(token)
    // Read the stored id again: another user may have signed in through another window during the request.
    if (response.retCode === RetCode.ok && response.data)
      return response.data.userId === (await utils.readText('userID'))
    showError(response)
    return undefined
  }

  return {
    /**
     * Sends the user's mobile number and password. Resolves to the token of the new session, or to undefined after a
     * toast with the reason.
     */
    async requestToken(params: RequestOf<'login'>): Promise<string | undefined> {
      const response = await api.request('login', params)
      if (response.data) return response.data
      showError(response)
      return undefined
    },
    /**
     * Stores the token and the mobile number (`loginNo`), and opens the page `home`. Data of another user is removed
     * from the phone first. Resolves to false, and opens no page, if the user's profile can't be loaded (only then a
     * toast says why), if the token can't be stored, or if the sign-in page was closed meanwhile.
     */
    async begin(
      token: string,
      loginNo: string,
      home: 'components/main/main-mv' | 'components/main/home',
    ): Promise<boolean> {
      const isSame = await isSamePerson(token, loginNo)
      // Stop if the user's profile couldn't be loaded (`isSame` is undefined), or if this page has been closed.
      if (isSame === undefined || !alive()) return false
      // Remove the last user's data, but not the token: without a token, other windows would report that the session
      // has ended.
      if (!isSame) void utils.forgetUser('token')
      const stored = utils.write('token', token)
      void utils.write('loginNo', loginNo)
      // Wait until the token is stored: the first requests of the page `home` send it.
      if (!(await stored)) return false
      utils.open(home)
      if (environment.platform === 'android') utils.pop()
      return true
    },
  }
}
