// What one touch means: a tap, a long press, or the movement of a list. It never counts twice.
import { guarded, queueTurn } from '../turns'

/** In milliseconds; the browser makes a tap of a touch at the latest by then. */
const tapFollows = 60
/** Two taps of a finger are a double tap when they are as near as this, in milliseconds and pixels. */
const doubleTap = { time: 300, distance: 40 }

/** What browsers themselves know as a button or a field. */
export const isButton = 'button, a[href], input, textarea, select'

let refused = false
let pressed = false
/** from the press until its tap has come, or can't come any more */
let underWay = false
let timer = 0
let byFinger = false
/** who moves on with Tab wants to see where he is; typing alone says nothing */
let byKeys = false
let latest: MouseEvent | undefined
/** what the latest tap that was let through was meant for, and where it lay */
let meant: { taker: Element | null; x: number; y: number } | undefined
let refuses = (_tap: MouseEvent): boolean => false
const before: (() => unknown)[] = []
const after: (() => unknown)[] = []
const released: (() => unknown)[] = []

function on<E extends Event>(names: string[], run: (event: E) => void): void {
  for (const name of names) addEventListener(name, run as (event: Event) => void, true)
}
on<PointerEvent>(['pointerdown'], (press) => {
  clearTimeout(timer)
  refused = false
  pressed = underWay = true
  byFinger = press.pointerType === 'touch'
  byKeys = false
})
on<KeyboardEvent>(['keydown'], ({ key }) => {
  if (key === 'Tab') byKeys = true
  byFinger = false
})
on(['pointerup', 'pointercancel'], () => {
  if (!byFinger) release()
  clearTimeout(timer)
  // A touch whose element has gone meanwhile tells of no end.
  timer = window.setTimeout(() => {
    release()
    finish()
  }, tapFollows)
})
// Safari takes this for the end of a finger's touch, and lets pages copy only now.
on(['touchend', 'touchcancel'], release)
on<MouseEvent>(['click'], (tap) => {
  // A click that the keyboard or a script makes has no touch behind it.
  const isOver = refused && tap.detail > 0
  if (isOver) refused = false
  const isMissed = followsTap(tap) && hasChanged(tap)
  latest = tap
  if (!isMissed) meant = isOver ? undefined : { taker: takerOf(tap.target), x: tap.clientX, y: tap.clientY }
  if (isOver || isMissed || refuses(tap)) {
    tap.stopImmediatePropagation()
    tap.preventDefault()
  }
  finish()
})

/** Whether this is the second tap of a double one. Browsers count the clicks of a mouse, but not always the taps of a finger. */
function followsTap(tap: MouseEvent): boolean {
  if (tap.detail > 1 || !tap.detail || !byFinger || !latest) return tap.detail > 1
  const distance = Math.hypot(tap.clientX - latest.clientX, tap.clientY - latest.clientY)
  return tap.timeStamp - latest.timeStamp < doubleTap.time && distance < doubleTap.distance
}

/** Whether a finger has touched the screen last, and neither a mouse nor a key has been pressed since. */
export const isByFinger = (): boolean => byFinger

/** What takes a tap on this element: its button, or the ground of its page. */
const takerOf = (element: EventTarget | null): Element | null =>
  element instanceof Element ? element.closest(`${isButton}, label, [role], [tabindex], [data-page]`) : null

/**
 * Whether the first half of a double tap has brought something else under the finger: another page, a sheet, the next
 * row. What lay beside it all the time is meant.
 */
function hasChanged({ target }: MouseEvent): boolean {
  if (!meant || takerOf(target) === meant.taker) return false
  return takerOf(document.elementFromPoint(meant.x, meant.y)) !== meant.taker
}

function release(): void {
  pressed = false
  for (const run of released.splice(0)) guarded(run)
}

/** The touch is a tap by now, or will be none. */
function finish(): void {
  underWay = false
  for (const run of before.splice(0)) guarded(run)
  for (const run of after.splice(0)) queueTurn(run)
}

/** The touch under way has done its work: its release is no tap for anything. */
export function refuseTap(): void {
  refused = true
  finish()
}

/** Lets the shell refuse taps. It is asked before a tap has had any effect. */
export function refuseTapsIf(given: typeof refuses): void {
  refuses = given
}

/** Runs at once, or when the finger that touches the screen has left it. */
export function whenReleased(run: () => void): void {
  if (pressed) released.push(run)
  else run()
}

/** Runs right before the tap under way reaches its handler, or at once if there is none. */
export function beforeTap(run: () => unknown): void {
  if (underWay) before.push(run)
  else guarded(run)
}

/** Runs after the tap under way has reached its handler, or soon if there is none. */
export function afterTap(run: () => unknown): void {
  if (underWay) after.push(run)
  else queueTurn(run)
}

/** Where the keyboard stood in each page and box, to be found there again when nothing covers it any more. */
export const places = new WeakMap<object, EventTarget | null>()

/**
 * Gives the focus to who had it, or to a whole page, without a ring around what was tapped. For a field it brings the
 * keyboard, and counts as a visit: only who moves on with Tab finds himself in it again, others in its row.
 */
export function refocus(element: EventTarget | null | undefined): void {
  if (!(element instanceof HTMLElement)) return
  const isField = element.matches('input, textarea')
  const taker = (isField && !byKeys && element.parentElement) || element
  // A page and a row take it only now: otherwise they would at each tap beside what they hold.
  const isLent = taker.tabIndex < 0 && !taker.hasAttribute('tabindex')
  if (isLent) taker.tabIndex = -1
  taker.toggleAttribute('data-tapped', isLent || !byKeys)
  taker.focus({ preventScroll: true })
  const giveBack = () => {
    taker.removeAttribute('data-tapped')
    if (isLent) taker.removeAttribute('tabindex')
  }
  taker.addEventListener('blur', giveBack, { once: true })
}
