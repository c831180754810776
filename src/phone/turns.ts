// The queue of everything that reaches a page from outside: responses, messages, timers, events. Each of them runs in a
// turn, which is a task of its own in the browser's event loop, in the order of arrival. So a page never handles two of
// them at once, and an error in one doesn't stop the others.

interface Turn {
  run: () => unknown
  /** true if `run` delivers a message on a channel between pages */
  isMessage: boolean
}

const queue: Turn[] = []
/** functions that wait until `queue` is empty */
const lastQueue: (() => unknown)[] = []
const turnChannel = new MessageChannel()
const endChannel = new MessageChannel()
/** functions that run at the end of the current turn */
const endHandlers: (() => void)[] = []
let isRunning = false

turnChannel.port1.onmessage = () => {
  // Finish the previous turn before the next one starts. The message on `endChannel` does that too, but it may arrive
  // later.
  endTurn()
  const next = queue.shift()?.run ?? lastQueue.shift()
  if (queue.length || lastQueue.length) turnChannel.port2.postMessage(0)
  else isRunning = false
  if (next) runSafely(next)
}
endChannel.port1.onmessage = endTurn

function endTurn(): void {
  for (const run of endHandlers.splice(0)) runSafely(run)
}

/**
 * Runs a function, but doesn't wait for its promise. If it throws or rejects, the error is logged, and the caller goes
 * on.
 */
export function runSafely(run: () => unknown): void {
  try {
    const result = run()
    if (result instanceof Promise) void result.catch((error) => console.error(error))
  } catch (error) {
    console.error(error)
  }
}

/**
 * Runs `run` in a turn of its own, after everything that was queued before. Errors are logged. If `run` returns a
 * promise, the next turn doesn't wait for it. Set `isMessage` if `run` delivers a message from one page to another:
 * `whenQuiet` waits until all messages have been delivered.
 */
export function queueTurn(run: () => unknown, isMessage = false): void {
  queue.push({ run, isMessage })
  start()
}

/**
 * Runs `run` in a turn of its own as soon as no other turn is queued. It also waits for turns that are queued after
 * this call.
 */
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

/** Runs `run` when the current turn and its microtasks are over, before the next turn. */
export function atEndOfTurn(run: () => void): void {
  endHandlers.push(run)
  endChannel.port2.postMessage(0)
}

let isWaiting = false

/**
 * Runs `update` once, when the current turn is over and all messages between pages have been delivered. Further calls
 * before that do nothing, so all callers must pass the same function.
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

/**
 * Returns an object that identifies the current turn. All calls in one turn return the same object, so callers can
 * compare whether two things happened in the same turn.
 */
export function thisTurn(): object {
  if (!currentTurn) {
    currentTurn = {}
    atEndOfTurn(() => (currentTurn = undefined))
  }
  return currentTurn
}
