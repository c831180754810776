// What a browser can't know of a phone: set by the panel beside the phone and by tests.
import { reactive } from 'vue'
import { Release } from './release'
import { store } from './store'

export interface Simulated {
  platform: 'android' | 'iOS'
  appName: string
  release: Release
  debug: boolean
  online: boolean
  /** whether the camera may be used */
  camera: boolean
  /** a place instead of the browser's own: a city with its suffix, or null for "unknown" */
  location: { city: string; lat: number; lon: number } | null | undefined
}

export interface Call {
  name: string
  args: unknown[]
}

const remembered = 'phone.simulated'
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
export const calls = reactive<Call[]>([])

const answers = new Map<string, unknown[]>()
const raisers = new Set<(event: 'approval' | 'msg') => void>()

function recall(): Partial<Simulated> {
  try {
    return JSON.parse(store.read(remembered) ?? '{}')
  } catch {
    return {}
  }
}

export const sim = {
  state: simulated,
  counters,
  /** What went to the phone, newest last; never passwords or tokens. */
  calls,
  /** Platform, edition and release are read when the phone starts; changing them restarts it. */
  set(change: Partial<Simulated>): void {
    const restart = (['platform', 'appName', 'release', 'debug'] as const).some(
      (key) => change[key] !== undefined && change[key] !== simulated[key],
    )
    Object.assign(simulated, change)
    store.write(remembered, JSON.stringify(simulated))
    if (restart) location.reload()
  },
  /** Answers the next call of a native method, as "scan.scan", without showing its box. */
  answer(method: string, record: unknown): void {
    answers.set(method, [...(answers.get(method) ?? []), record])
  },
  /** New approval work or a new message has arrived. */
  raise(event: 'approval' | 'msg'): void {
    const counter = event === 'approval' ? 'msg_approval' : 'msg_apply'
    counters[counter]++
    for (const raiser of raisers) raiser(event)
  },
}

/** The answer prepared for a native method, if there is one. */
export function prepared(method: string): { record: unknown } | undefined {
  const waiting = answers.get(method)
  return waiting?.length ? { record: waiting.shift() } : undefined
}

export function record(name: string, ...args: unknown[]): void {
  calls.push({ name, args })
  if (calls.length > 200) calls.shift()
}

export function onRaise(raiser: (event: 'approval' | 'msg') => void): void {
  raisers.add(raiser)
}
