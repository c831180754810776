// Implements `phone.storage`, and reports when another window changes the session, which all windows share.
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
/** `token` is the session token that this window has read last. `owner` identifies the last user of this window. */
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
    // The session token is kept only if another user has just signed in. Store a new random text for this user.
    if (keys.includes(sessionKey)) store.write(ownerKey, `${Date.now()} ${Math.random()}`)
    lastKnown = readSession()
    return resolveInTurn({ result: 'success' })
  },
}

/** Returns whether pages have stored a text under `key`. */
export const isStored = (key: string): boolean => store.read(prefix + key) !== null

/** Returns whether the phone has stored a session token. The server may have ended the session meanwhile. */
export const hasSession = (): boolean => isStored(sessionKey)

/** Returns a text that identifies the signed-in user, or undefined if nobody is signed in. */
export const signedInUser = (): string | undefined => (hasSession() ? `${store.read(ownerKey)}` : undefined)

export interface StorageVersion {
  /** a text such as "1". Change it when a release changes the form of stored data, for example renames a field. */
  version: string
  /** the storage keys whose texts are kept when `version` changes */
  lasting: readonly string[]
}

/**
 * Deletes the pages' stored data if `version` has changed since the last start. Only the texts under the `lasting` keys
 * are kept. Call it when the client starts, before pages read their data.
 */
export function checkStorageVersion({ version, lasting }: StorageVersion): void {
  const versionKey = 'phone.records'
  if (store.read(versionKey) === version) return
  removeAllExcept(lasting)
  store.write(versionKey, version)
}

/**
 * Runs `handler` when another window has changed the session, which all windows share:
 * - "out": the session has ended, and nobody is signed in.
 * - "in": another user has taken the place of the signed-in user.
 * - "back": the same user has signed in again after "out", or the first user of this phone has signed in.
 *
 * `handler` doesn't run if a different user signs in after "out", or if the signed-in user only gets a new token.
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
