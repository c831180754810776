// Decides what a touch means: a tap, a long press, or scrolling. It never means two of them.
import { guarded, queueTurn } from '../turns'

/** After a touch, the browser reports its click within this time, in milliseconds. */
const maxClickDelay = 60
/** Two taps of a finger within this time (ms) and distance (px) are a double tap. */
const doubleTap = { time: 300, distance: 40 }

/** Selects the buttons and fields that browsers provide. */
export const nativeControls = 'button, a[href], input, textarea, select'

/** the current touch has already had an effect, so its click is ignored */
let isRefused = false
let isPressed = false
/** true from the press until its click has come, or can't come any more */
let isTapPending = false
let timer = 0
let byFinger = false
/** true if the user moves around with the Tab key, and so has to see the focus */
let byKeys = false
let lastTap: MouseEvent | undefined
/** what the last tap was meant for, and its position; undefined if that touch had another effect */
let lastTarget: { element: Element | null; x: number; y: number } | undefined
let shouldRefuse = (_tap: MouseEvent): boolean => false
const beforeNextTap: (() => unknown)[] = []
const afterNextTap: (() => unknown)[] = []
const afterRelease: (() => unknown)[] = []

function on<E extends Event>(names: string[], run: (event: E) => void): void {
  for (const name of names) addEventListener(name, run as (event: Event) => void, true)
}
on<PointerEvent>(['pointerdown'], (press) => {
  clearTimeout(timer)
  isRefused = false
  isPressed = isTapPending = true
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
  // If the touched element has been removed, there is no 'touchend'.
  timer = window.setTimeout(() => {
    release()
    finish()
  }, maxClickDelay)
})
// In Safari a finger's touch ends only with this event, and pages can't copy before.
on(['touchend', 'touchcancel'], release)
on<MouseEvent>(['click'], (tap) => {
  // A click by the keyboard or a script doesn't belong to a touch.
  const isUsedUp = isRefused && tap.detail > 0
  if (isUsedUp) isRefused = false
  const isStray = isSecondTap(tap) && hasTargetChanged(tap)
  lastTap = tap
  if (!isStray)
    lastTarget = isUsedUp ? undefined : { element: targetOf(tap.target), x: tap.clientX, y: tap.clientY }
  if (isUsedUp || isStray || shouldRefuse(tap)) {
    tap.stopImmediatePropagation()
    tap.preventDefault()
  }
  finish()
})

/**
 * Returns whether this is the second tap of a double tap. Browsers count the clicks of a mouse, but not always the
 * taps of a finger.
 */
function isSecondTap(tap: MouseEvent): boolean {
  if (tap.detail > 1 || !tap.detail || !byFinger || !lastTap) return tap.detail > 1
  const distance = Math.hypot(tap.clientX - lastTap.clientX, tap.clientY - lastTap.clientY)
  return tap.timeStamp - lastTap.timeStamp < doubleTap.time && distance < doubleTap.distance
}

/** Returns whether the last input came from a finger, and not from a mouse or a key. */
export const isByFinger = (): boolean => byFinger

/** Returns what a tap on this element is meant for: the control that contains it, or else the page. */
const targetOf = (element: EventTarget | null): Element | null =>
  element instanceof Element
    ? element.closest(`${nativeControls}, label, [role], [tabindex], [data-page]`)
    : null

/**
 * Returns whether the first tap of a double tap has brought something else under the finger: another page, a sheet, the
 * next row. If the first target is still there, the user has tapped something else beside it on purpose.
 */
function hasTargetChanged({ target }: MouseEvent): boolean {
  if (!lastTarget || targetOf(target) === lastTarget.element) return false
  return targetOf(document.elementFromPoint(lastTarget.x, lastTarget.y)) !== lastTarget.element
}

function release(): void {
  isPressed = false
  for (const run of afterRelease.splice(0)) guarded(run)
}

/** Runs what has waited for the current tap. The tap is about to be handled, or the touch isn't a tap. */
function finish(): void {
  isTapPending = false
  for (const run of beforeNextTap.splice(0)) guarded(run)
  for (const run of afterNextTap.splice(0)) queueTurn(run)
}

/** Ignores the click of the current touch. Call it when the touch has had another effect, such as scrolling. */
export function refuseTap(): void {
  isRefused = true
  finish()
}

/** Sets a test that runs before any handler of a tap. The tap is ignored if the test returns true. */
export function refuseTapsIf(test: typeof shouldRefuse): void {
  shouldRefuse = test
}

/** Runs `run` when the current touch has ended, or at once if there is none. */
export function whenReleased(run: () => void): void {
  if (isPressed) afterRelease.push(run)
  else run()
}

/** Runs `run` right before the current tap is handled, or at once if there is none. */
export function beforeTap(run: () => unknown): void {
  if (isTapPending) beforeNextTap.push(run)
  else guarded(run)
}

/** Runs `run` after the current tap has been handled, or in the next turn if there is none. */
export function afterTap(run: () => unknown): void {
  if (isTapPending) afterNextTap.push(run)
  else queueTurn(run)
}

/**
 * The element that had the focus last in each page and dialog. It gets the focus again when nothing covers it any
 * more.
 */
export const lastFocused = new WeakMap<object, EventTarget | null>()

/**
 * Gives the focus to an element that had it before, or to a whole page. Users who move around with the Tab key see a
 * focus ring. For all others, a field's parent gets the focus instead of the field, which would open the phone's
 * keyboard and emit 'focus'.
 */
export function refocus(element: EventTarget | null | undefined): void {
  if (!(element instanceof HTMLElement)) return
  const isField = element.matches('input, textarea')
  const target = (isField && !byKeys && element.parentElement) || element
  // Pages and rows are focusable only until they lose the focus. Otherwise each tap beside their buttons would focus
  // them.
  const isTemporary = target.tabIndex < 0 && !target.hasAttribute('tabindex')
  if (isTemporary) target.tabIndex = -1
  target.toggleAttribute('data-tapped', isTemporary || !byKeys)
  target.focus({ preventScroll: true })
  const restore = () => {
    target.removeAttribute('data-tapped')
    if (isTemporary) target.removeAttribute('tabindex')
  }
  target.addEventListener('blur', restore, { once: true })
}
