import { useRefusal } from '@/composables/use-refusal'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HomeRequests } from '@/shared/tables/home'

/** What both sign-in pages do with what was typed: ask for a session, and begin it. */
export function useSession() {
  const { environment } = usePhone()
  const { api, utils } = useShared()
  const tellRefusal = useRefusal()

  return {
    /** Answers the token of a new session; who gets none is told why. */
    async askToken(params: HomeRequests['login']): Promise<string | undefined> {
      const answer = await api.ask('login', params)
      if (answer.retCode === '200' && answer.data) return answer.data
      tellRefusal(answer)
      return undefined
    },
    /** Only when the token is stored does the first page open, which asks with it at once. */
    async begin(
      token: string,
      loginNo: string,
      home: 'components/main/main-mv' | 'components/main/home',
    ): Promise<void> {
      // Who comes back finds his drafts again; anybody else must not.
      if ((await utils.readText('loginNo')) !== loginNo) void utils.forgetUser()
      const stored = utils.write('token', token)
      void utils.write('loginNo', loginNo)
      if (!(await stored)) return
      utils.open(home)
      if (environment.platform === 'android') utils.pop()
    },
  }
}
