// The queue of everything that reaches a page from outside, except taps and typing: responses, messages, timers, and
// events such as 'back'. Each entry runs in a turn: a task of its own in the browser's event loop. An error in one turn
// doesn't stop the next ones.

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
const endHandlers: (() => void)[] = []
let isRunning = false

turnChannel.port1.onmessage = () => {
  // Call `endTurn` here too: the message on `endChannel` may arrive only after the next turn.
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

/** Runs a function, but doesn't wait for its promise. Errors are logged and not thrown. */
export function runSafely(run: () => unknown): void {
  try {
    const result = run()
    if (result instanceof Promise) void result.catch((error) => console.error(error))
  } catch (error) {
    console.error(error)
  }
}

/**
 * Runs `run` in a turn of its own, after all turns that are already in the queue. Errors are logged. If `run` is
 * async, the next turn doesn't wait until it has finished.
 *
 * Set `isMessage` if `run` delivers a message between pages: `whenQuiet` waits for these turns.
 */
export function queueTurn(run: () => unknown, isMessage = false): void {
  queue.push({ run, isMessage })
  start()
}

/** Runs `run` in a turn of its own, after all turns in the queue, even those that are added while `run` waits. */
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

/**
 * Runs `run` at the end of the current turn: after its microtasks, and before the next turn in the queue. The browser
 * may render a frame before `run`.
 */
export function atEndOfTurn(run: () => void): void {
  endHandlers.push(run)
  endChannel.port2.postMessage(0)
}

let isWaiting = false

/**
 * Runs `update` in a later turn, when all messages between pages have been delivered. Until then, further calls do
 * nothing, so all callers must pass the same function.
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
