// Simulates the properties of a phone that a browser doesn't know, such as the platform and the edition. The panel
// beside the phone and the tests change them.
import { reactive } from 'vue'
import { Release } from './release'
import { store } from './store'

export interface Simulated {
  platform: 'android' | 'iOS'
  appName: string
  release: Release
  debug: boolean
  online: boolean
  /** false simulates that the user has denied access to the camera */
  camera: boolean
  /**
   * the simulated position, with the city's full name ("北京市"). null: the position is unknown. undefined: use the
   * browser's position.
   */
  location: { city: string; lat: number; lon: number } | null | undefined
}

interface Call {
  name: string
  args: unknown[]
}

const storageKey = 'phone.simulated'
const defaults: Simulated = {
  platform: 'android',
  appName: 'Morva',
  release: Release.production,
  debug: false,
  online: true,
  camera: true,
  location: undefined,
}

export const simulated = reactive<Simulated>({ ...defaults, ...recall() })
export const counters = reactive({ msg_approval: 0, msg_apply: 0 })
const calls = reactive<Call[]>([])

const preparedResults = new Map<string, unknown[]>()
const listeners = new Set<(event: 'approval' | 'msg') => void>()

function recall(): Partial<Simulated> {
  try {
    return JSON.parse(store.read(storageKey) ?? '{}')
  } catch {
    return {}
  }
}

export const sim = {
  state: simulated,
  counters,
  /**
   * The last 200 calls of native functions with an effect outside of the client, such as phone calls. The newest one is
   * the last. Passwords and tokens are never recorded.
   */
  calls,
  /**
   * Changes the simulated phone. `platform`, `appName`, `release` and `debug` are read only when the client starts, so
   * changing one of them reloads the client.
   */
  set(change: Partial<Simulated>): void {
    const restart = (['platform', 'appName', 'release', 'debug'] as const).some(
      (key) => change[key] !== undefined && change[key] !== simulated[key],
    )
    Object.assign(simulated, change)
    store.write(storageKey, JSON.stringify(simulated))
    if (restart) location.reload()
  },
  /**
   * Prepares the result of the next call of a native function, such as "scan.scan". That call returns it at once and
   * shows no dialog. If several results are prepared, each call returns the next one. This doesn't work for the module
   * `permission`: set `camera` instead.
   */
  answer(method: string, result: unknown): void {
    preparedResults.set(method, [...(preparedResults.get(method) ?? []), result])
  },
  /** Simulates that new approval work or a new message has arrived. */
  raise(event: 'approval' | 'msg'): void {
    const counter = event === 'approval' ? 'msg_approval' : 'msg_apply'
    counters[counter]++
    for (const listener of listeners) listener(event)
  },
}

/**
 * Returns the next result that `sim.answer` has prepared for a native function, such as "scan.scan", as `{ result }`.
 * Each result is returned only once. Returns undefined if no result is prepared.
 */
export function takePrepared(method: string): { result: unknown } | undefined {
  const waiting = preparedResults.get(method)
  return waiting?.length ? { result: waiting.shift() } : undefined
}

/**
 * Adds a call of a native function, such as "activity.call", to the list in the panel. Don't pass passwords or tokens.
 */
export function recordCall(name: string, ...args: unknown[]): void {
  calls.push({ name, args })
  if (calls.length > 200) calls.shift()
}

/** Runs `listener` whenever `sim.raise` simulates new approval work or a new message. */
export function onRaise(listener: (event: 'approval' | 'msg') => void): void {
  listeners.add(listener)
}
