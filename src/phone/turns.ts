// One queue for everything that reaches a page from outside: answers, messages, timers, events.
// Each is delivered as a task of its own, first in, first out, so that a page never meets two at once
// and an error in one stops no other.

interface Turn {
  run: () => unknown
  message: boolean
}

const queue: Turn[] = []
/** what is delivered when nothing else waits */
const patient: (() => unknown)[] = []
const pump = new MessageChannel()
const hop = new MessageChannel()
const hops: (() => void)[] = []
let pumping = false

pump.port1.onmessage = () => {
  // The turn before this one is over, whichever message the browser brings first.
  endTurn()
  const next = queue.shift()?.run ?? patient.shift()
  if (queue.length || patient.length) pump.port2.postMessage(0)
  else pumping = false
  if (next) guarded(next)
}
hop.port1.onmessage = endTurn

function endTurn(): void {
  for (const run of hops.splice(0)) run()
}

/** Runs a handler so that its failure is logged and stops nothing else. */
export function guarded(run: () => unknown): void {
  try {
    const made = run()
    if (made instanceof Promise) void made.catch((error) => console.error(error))
  } catch (error) {
    console.error(error)
  }
}

/** Delivers `run` in a turn of its own, after everything that was asked for before. */
export function queueTurn(run: () => unknown, message = false): void {
  queue.push({ run, message })
  startPump()
}

/** Delivers `run` after everything that was asked for before, and after what comes of that. */
export function queueLast(run: () => unknown): void {
  patient.push(run)
  startPump()
}

function startPump(): void {
  if (pumping) return
  pumping = true
  pump.port2.postMessage(0)
}

/** A promise that settles in a later turn. */
export function resolveInTurn<T>(value: T): Promise<T> {
  return new Promise((resolve) => queueTurn(() => resolve(value)))
}

/** Runs when the running task and its microtasks are over. */
export function atEndOfTurn(run: () => void): void {
  hops.push(run)
  hop.port2.postMessage(0)
}

let settling = false

/** Runs `settle` once, after the running turn and after the messages that were posted in it and in their handlers. */
export function whenQuiet(settle: () => void): void {
  if (settling) return
  settling = true
  const attempt = () => {
    if (queue.some((waiting) => waiting.message)) return queueTurn(attempt)
    settling = false
    settle()
  }
  atEndOfTurn(() => queueTurn(attempt))
}

let present: object | undefined

/** The same object for every call within one turn. */
export function thisTurn(): object {
  if (!present) {
    present = {}
    atEndOfTurn(() => (present = undefined))
  }
  return present
}
