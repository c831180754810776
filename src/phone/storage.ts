// Texts under keys, shared by all pages and kept over a restart. Each call takes effect at once;
// the answers come in the order of the calls.
import { store } from './store'
import { resolveInTurn } from './turns'
import type { Storage } from './types'

const prefix = 'page.'

/** Where pages keep the session that all windows of the client share. */
export const sessionKey = 'token'
/** Changes with the person whose records these are, and doesn't tell who it is. */
const ownerPlace = 'phone.owner'

const readSession = () => ({ token: store.read(prefix + sessionKey), owner: store.read(ownerPlace) })
/** the session as this window knows it, and who has worked here last */
let known = readSession()

function clear(kept: readonly string[]): void {
  const places = new Set(kept.map((key) => prefix + key))
  for (const key of store.keys()) if (key.startsWith(prefix) && !places.has(key)) store.remove(key)
}

export const storage: Storage = {
  read(key) {
    const data = store.read(prefix + key)
    return resolveInTurn(data === null ? { result: 'failed' } : { result: 'success', data })
  },
  write(key, value) {
    if (value === undefined || value === null) return resolveInTurn({ result: 'failed' })
    store.write(prefix + key, String(value))
    if (key === sessionKey) known = readSession()
    return resolveInTurn({ result: 'success' })
  },
  remove(key) {
    store.remove(prefix + key)
    if (key === sessionKey) known = readSession()
    return resolveInTurn({ result: 'success' })
  },
  keepOnly(keys) {
    clear(keys)
    // Where only the session outlives them, it is about to be somebody else's.
    if (keys.includes(sessionKey)) store.write(ownerPlace, `${Date.now()} ${Math.random()}`)
    known = readSession()
    return resolveInTurn({ result: 'success' })
  },
}

/** Whether somebody has signed in and not out again; only the server knows whether his session still holds. */
export const hasSession = (): boolean => store.read(prefix + sessionKey) !== null

/** What pages keep, in the shape that this release of theirs writes and reads. */
export interface StorageVersion {
  version: string
  /** the keys that outlive a change of the version */
  lasting: readonly string[]
}

/** Forgets what pages of another release have left. True where there is nothing to forget. */
export function renewRecords({ version, lasting }: StorageVersion): boolean {
  const place = 'phone.records'
  if (store.read(place) === version) return true
  clear(lasting)
  store.write(place, version)
  return false
}

/**
 * Runs when another window has changed the session: "out" when it has ended, "in" when somebody else's has taken its
 * place, "back" when nobody was signed in and who has worked here last has come back. His next session goes on here as
 * well, and is no news.
 */
export function whenSessionChanges(run: (news: 'out' | 'in' | 'back') => void): void {
  function look(): void {
    const [before, now] = [known, readSession()]
    if (now.token === before.token) return
    known = { token: now.token, owner: before.owner ?? now.owner }
    const isSame = now.owner === before.owner
    if (now.token === null) run('out')
    else if (before.token !== null && !isSame) run('in')
    else if (before.token === null && (isSame || before.owner === null)) run('back')
  }
  addEventListener('storage', look)
  // A window that the user has left and comes back to was told nothing in between.
  addEventListener('pageshow', look)
}
