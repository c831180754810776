import { usePhone } from '@/phone'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { RetCode } from '@/shared/codes/ret-code'
import type { SentWith } from '@/shared/operations'
import { useServices } from '@/shared/services'

/** What both sign-in pages do with what was typed: ask for a session, and begin it. */
export function useSession() {
  const { alive, environment } = usePhone()
  const { api, utils } = useServices()
  const showError = useErrorToast()

  /**
   * Whether the phone's records are those of whoever has just signed in. A number may change, or pass to somebody else;
   * it decides only where nobody knows whose the records are. Undefined where the server doesn't tell who he is.
   */
  async function isSamePerson(token: string, loginNo: string): Promise<boolean | undefined> {
    const [owner, lastNo] = await Promise.all([utils.readText('userID'), utils.readText('loginNo')])
    if (!owner) return lastNo === loginNo
    const answer = await api.ownerOf(token)
    // Somebody else may have signed in in another window meanwhile.
    if (answer.retCode === RetCode.ok && answer.data)
      return answer.data.userId === (await utils.readText('userID'))
    showError(answer)
    return undefined
  }

  return {
    /** Answers the token of a new session; who gets none is told why. */
    async askToken(params: SentWith<'login'>): Promise<string | undefined> {
      const answer = await api.request('login', params)
      if (answer.data) return answer.data
      showError(answer)
      return undefined
    },
    /**
     * Only when the token is stored does the first page open, which asks with it at once. False where nothing could
     * begin.
     */
    async begin(
      token: string,
      loginNo: string,
      home: 'components/main/main-mv' | 'components/main/home',
    ): Promise<boolean> {
      const isSame = await isSamePerson(token, loginNo)
      // Where he has come in from another window meanwhile, home is open already.
      if (isSame === undefined || !alive()) return false
      // Who comes back finds his drafts again; anybody else must not. Other windows see one session replace another.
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
