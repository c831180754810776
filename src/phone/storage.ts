// Texts under keys, shared by all pages and kept over a restart. Each call takes effect at once;
// the answers come in the order of the calls.
import { store } from './store'
import { answer } from './turns'
import type { Storage } from './types'

const prefix = 'page.'

/** Where pages keep the session that all windows of the client share. */
export const sessionKey = 'token'

export const storage: Storage = {
  read(key) {
    const data = store.read(prefix + key)
    return answer(data === null ? { result: 'failed' } : { result: 'success', data })
  },
  write(key, value) {
    if (value === undefined || value === null) return answer({ result: 'failed' })
    store.write(prefix + key, String(value))
    return answer({ result: 'success' })
  },
  remove(key) {
    store.remove(prefix + key)
    return answer({ result: 'success' })
  },
  keepOnly(keys) {
    const kept = new Set(keys.map((key) => prefix + key))
    for (const key of store.keys()) if (key.startsWith(prefix) && !kept.has(key)) store.remove(key)
    return answer({ result: 'success' })
  },
}

/** Whether somebody has signed in and not out again; only the server knows whether his session still holds. */
export const hasSession = (): boolean => store.read(prefix + sessionKey) !== null

/** What pages keep, in the shape that this release of theirs writes and reads. */
export interface Keeping {
  version: string
  /** the keys that outlive a change of the version */
  lasting: readonly string[]
}

/** Forgets what pages of another release have left. True where there is nothing to forget. */
export function renewRecords({ version, lasting }: Keeping): boolean {
  const place = 'phone.records'
  if (store.read(place) === version) return true
  void storage.keepOnly([...lasting])
  store.write(place, version)
  return false
}

/**
 * Runs when the session with which this window has worked is over: in another window somebody has signed out,
 * or in, which is told. What this window does itself is no news to it.
 */
export function whenSessionLost(run: (hasNew: boolean) => void): void {
  const place = prefix + sessionKey
  addEventListener('storage', ({ key, oldValue, newValue }) => {
    if (key === null || (key === place && oldValue !== null)) run(newValue !== null)
  })
  // A window that the user has left and comes back to was told nothing in between.
  let left: string | null = null
  addEventListener('pagehide', () => (left = store.read(place)))
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted && left !== null && left !== store.read(place)) run(hasSession())
  })
}
