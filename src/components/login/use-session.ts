import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** Begins a session with its token: only when it is stored does the first page open, which asks with it at once. */
export function useSession() {
  const { environment, storage } = usePhone()
  const { utils } = useShared()

  return async (token: string, loginNo: string, home: string): Promise<void> => {
    // Who comes back finds his drafts again; anybody else must not.
    if ((await utils.readText('loginNo')) !== loginNo) void utils.forgetUser()
    const stored = storage.write('token', token)
    void storage.write('loginNo', loginNo)
    if ((await stored).result !== 'success') return
    utils.open(home)
    if (environment.platform === 'android') utils.pop()
  }
}
