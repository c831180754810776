import { usePhone } from '@/phone'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { RetCode } from '@/shared/codes/ret-code'
import type { RequestOf } from '@/shared/operations'
import { useServices } from '@/shared/services'

/** Signs the user in, for both sign-in pages: call `requestToken` first, then `begin` with the token. */
export function useSession() {
  const { alive, environment } = usePhone()
  const { api, utils } = useServices()
  const showError = useErrorToast()

  /**
   * Returns whether the data stored on this phone belongs to the user who has just signed in. Compares user ids; the
   * mobile number, which can change or be reassigned, counts only if no id is stored. Returns undefined, and shows why,
   * if the server doesn't return the user.
   */
  async function isSamePerson(token: string, loginNo: string): Promise<boolean | undefined> {
    const [owner, lastNo] = await Promise.all([utils.readText('userID'), utils.readText('loginNo')])
    if (!owner) return lastNo === loginNo
    const response = await api.ownerOf(token)
    // Read the id again: another user may have signed in in another window in the meantime.
    if (response.retCode === RetCode.ok && response.data)
      return response.data.userId === (await utils.readText('userID'))
    showError(response)
    return undefined
  }

  return {
    /** Requests a new session and returns its token; undefined after a failure, whose reason it shows. */
    async requestToken(params: RequestOf<'login'>): Promise<string | undefined> {
      const response = await api.request('login', params)
      if (response.data) return response.data
      showError(response)
      return undefined
    },
    /**
     * Stores the token of a new session, and then opens the page `home`, whose first requests need it. Removes the data
     * that the phone has stored for another user. Returns false, and opens nothing, if the token can't be stored, if
     * the server doesn't return the user, or if this page has been closed.
     */
    async begin(
      token: string,
      loginNo: string,
      home: 'components/main/main-mv' | 'components/main/home',
    ): Promise<boolean> {
      const isSame = await isSamePerson(token, loginNo)
      // This page is closed if the user has signed in in another window in the meantime: home is open already.
      if (isSame === undefined || !alive()) return false
      // Only the same user may find their drafts again. The old token stays until it is replaced: other windows then
      // notice a new session, and no sign-out.
      if (!isSame) void utils.forgetUser('token')
      const stored = utils.write('token', token)
      void utils.write('loginNo', loginNo)
      if (!(await stored)) return false
      utils.open(home)
      if (environment.platform === 'android') utils.pop()
      return true
    },
  }
}
