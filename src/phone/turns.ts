// The queue of everything that reaches a page from outside: responses, messages, timers, events.
// Each of them runs in a turn, a task of its own in the browser's event loop, first in, first out. So a page never
// handles two at once, and an error in one doesn't stop the others.

interface Turn {
  run: () => unknown
  /** posted on a channel between pages */
  isMessage: boolean
}

const queue: Turn[] = []
/** runs when `queue` is empty */
const lastQueue: (() => unknown)[] = []
const turnChannel = new MessageChannel()
const endChannel = new MessageChannel()
/** runs at the end of the current turn */
const endHandlers: (() => void)[] = []
let isRunning = false

turnChannel.port1.onmessage = () => {
  // The last turn is over, even if the browser delivers this message before the one of `endChannel`.
  endTurn()
  const next = queue.shift()?.run ?? lastQueue.shift()
  if (queue.length || lastQueue.length) turnChannel.port2.postMessage(0)
  else isRunning = false
  if (next) guarded(next)
}
endChannel.port1.onmessage = endTurn

function endTurn(): void {
  for (const run of endHandlers.splice(0)) run()
}

/** Runs a handler. If it throws or rejects, the error is logged and the caller goes on. */
export function guarded(run: () => unknown): void {
  try {
    const result = run()
    if (result instanceof Promise) void result.catch((error) => console.error(error))
  } catch (error) {
    console.error(error)
  }
}

/**
 * Runs `run` in a turn of its own, after everything that was queued before. `whenQuiet` waits for it if `isMessage` is
 * true.
 */
export function queueTurn(run: () => unknown, isMessage = false): void {
  queue.push({ run, isMessage })
  start()
}

/** Runs `run` when the queue is empty: after everything that was queued before, and after what that queues itself. */
export function queueLast(run: () => unknown): void {
  lastQueue.push(run)
  start()
}

function start(): void {
  if (isRunning) return
  isRunning = true
  turnChannel.port2.postMessage(0)
}

/** Returns a promise that resolves with `value` in a later turn. */
export function resolveInTurn<T>(value: T): Promise<T> {
  return new Promise((resolve) => queueTurn(() => resolve(value)))
}

/** Runs `run` when the current turn and its microtasks are over. */
export function atEndOfTurn(run: () => void): void {
  endHandlers.push(run)
  endChannel.port2.postMessage(0)
}

let isWaiting = false

/**
 * Runs `update` after the current turn, and after all messages that are posted in it or in their handlers. Another call
 * before that does nothing, so all callers must pass the same function.
 */
export function whenQuiet(update: () => void): void {
  if (isWaiting) return
  isWaiting = true
  const attempt = () => {
    if (queue.some((waiting) => waiting.isMessage)) return queueTurn(attempt)
    isWaiting = false
    update()
  }
  atEndOfTurn(() => queueTurn(attempt))
}

let currentTurn: object | undefined

/** Returns an object that identifies the current turn: the same one for every call in it. */
export function thisTurn(): object {
  if (!currentTurn) {
    currentTurn = {}
    atEndOfTurn(() => (currentTurn = undefined))
  }
  return currentTurn
}
