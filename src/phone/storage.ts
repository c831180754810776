// The pages' storage: texts by key, shared by all pages and kept after a restart. Each call takes effect at once, and
// the promises resolve in the order of the calls.
import { store } from './store'
import { resolveInTurn } from './turns'
import type { Storage } from './types'

const prefix = 'page.'

/** The storage key of the session token, which all windows of the client share. */
export const sessionKey = 'token'
/**
 * The storage key of a random text that identifies the signed-in user. It changes when another user signs in, so that
 * other windows notice it.
 */
const ownerKey = 'phone.owner'

const readSession = () => ({ token: store.read(prefix + sessionKey), owner: store.read(ownerKey) })
/**
 * The session that this window knows of: its token, and as `owner` the text under `ownerKey`. If another window signs
 * in another user, `owner` still identifies this window's last user.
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
    // Callers keep `token` only if another user is signing in. Store a new random text, so that other windows notice
    // the new user.
    if (keys.includes(sessionKey)) store.write(ownerKey, `${Date.now()} ${Math.random()}`)
    lastKnown = readSession()
    return resolveInTurn({ result: 'success' })
  },
}

/** Returns whether a user has signed in and not out again. Only the server knows whether the session is still valid. */
export const hasSession = (): boolean => store.read(prefix + sessionKey) !== null

export interface StorageVersion {
  /** must change whenever a release changes the form of stored records, for example when it renames a field */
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
 * - "in": this window's user was signed in, and another user has replaced them.
 * - "back": nobody was signed in, and this window's last user has signed in again. In a window that nobody has used
 *   yet, any user counts.
 *
 * `handler` doesn't run when the same user gets a new session, or when nobody was signed in and someone other than the
 * last user signs in.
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
  // A window that the browser restores from its back/forward cache has missed the 'storage' events, so check then too.
  addEventListener('pageshow', check)
}
