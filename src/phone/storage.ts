// The pages' storage: texts by key, shared by all pages and kept after a restart. Each call takes effect at once, and
// the promises resolve in the order of the calls.
import { store } from './store'
import { resolveInTurn } from './turns'
import type { Storage } from './types'

const prefix = 'page.'

/** The storage key of the session token, which all windows of the client share. */
export const sessionKey = 'token'
/**
 * The storage key of a random text, which is replaced whenever another user signs in. So other windows notice the new
 * user.
 */
const ownerKey = 'phone.owner'

const readSession = () => ({ token: store.read(prefix + sessionKey), owner: store.read(ownerKey) })
/**
 * `token` is the session token that this window knows of. `owner` is the text under `ownerKey` that belongs to this
 * window's last user.
 */
let lastKnown = readSession()

function removeAllExcept(keys: readonly string[]): void {
  const kept = new Set(keys.map((key) => prefix + key))
  for (const key of store.keys()) if (key.startsWith(prefix) && !kept.has(key)) store.remove(key)
}

export const storage: Storage = {
  read(key) {
    const data = store.read(prefix + key)
    return resolveInTurn(data === null ? { result: 'failed' } : { result: 'success', data })
  },
  write(key, value) {
    if (value === undefined || value === null) return resolveInTurn({ result: 'failed' })
    store.write(prefix + key, String(value))
    if (key === sessionKey) lastKnown = readSession()
    return resolveInTurn({ result: 'success' })
  },
  remove(key) {
    store.remove(prefix + key)
    if (key === sessionKey) lastKnown = readSession()
    return resolveInTurn({ result: 'success' })
  },
  keepOnly(keys) {
    removeAllExcept(keys)
    // If the session's key is kept, another user is signing in. The new text lets other windows notice that.
    if (keys.includes(sessionKey)) store.write(ownerKey, `${Date.now()} ${Math.random()}`)
    lastKnown = readSession()
    return resolveInTurn({ result: 'success' })
  },
}

/** Returns whether a user has signed in and not out again. Only the server knows whether the session is still valid. */
export const hasSession = (): boolean => store.read(prefix + sessionKey) !== null

export interface StorageVersion {
  /** must change whenever a release stores records in another form */
  version: string
  /** the keys that are kept when the version changes */
  lasting: readonly string[]
}

/**
 * Call it when the client starts. Returns true if the stored records have this version. Otherwise, and at the first
 * start, deletes all records except those under the `lasting` keys, and returns false.
 */
export function checkStorageVersion({ version, lasting }: StorageVersion): boolean {
  const versionKey = 'phone.records'
  if (store.read(versionKey) === version) return true
  removeAllExcept(lasting)
  store.write(versionKey, version)
  return false
}

/**
 * Runs `handler` when another window has changed the session:
 * - "out": the session has ended.
 * - "in": another user has signed in instead.
 * - "back": nobody was signed in, and now the user who used this window last has signed in again. If nobody has used
 *   this window before, it can be any user.
 *
 * `handler` doesn't run when the same user gets a new session, or when the last user has signed out and a different
 * user signs in.
 */
export function whenSessionChanges(handler: (change: 'out' | 'in' | 'back') => void): void {
  function check(): void {
    const [before, now] = [lastKnown, readSession()]
    if (now.token === before.token) return
    lastKnown = { token: now.token, owner: before.owner ?? now.owner }
    const isSame = now.owner === before.owner
    if (now.token === null) handler('out')
    else if (before.token !== null && !isSame) handler('in')
    else if (before.token === null && (isSame || before.owner === null)) handler('back')
  }
  addEventListener('storage', check)
  // If the browser restores the window from its back/forward cache, it has missed the 'storage' events.
  addEventListener('pageshow', check)
}
