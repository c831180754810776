// Decides whether a touch is a tap, a long press or scrolling. A touch is never two of them.
import { queueTurn, runSafely } from '../turns'

/** The maximum time between the end of a touch and its 'click' event, in milliseconds. */
const maxClickDelay = 60
/** Two taps of a finger within this time (ms) and distance (px) are a double tap. */
const doubleTap = { time: 300, distance: 25 }

/** A CSS selector for the browser's own buttons, links and fields. */
export const nativeControls = 'button, a[href], input, textarea, select'

/** true if the current touch has scrolled, for example, or is a stray or late tap: its click is then ignored */
let isClickIgnored = false
let isPressed = false
/** true from the press until its 'click' event, or until it is clear that the press wasn't a tap */
let isTapPending = false
let timer = 0
let byFinger = false
/** the `timeStamp` of the last press */
let pressedAt = 0
/** the element on which the last press began */
let pressTarget: Element | null = null
/** when the user first saw what is on top now, such as a dialog or a page; Infinity until the next frame */
let seenSince = 0
/** true if the user moves around with the Tab key: they have to see which element has the focus */
let byKeys = false
/** the last tap that wasn't stray, see `isStray` */
let lastTap = { time: -Infinity, x: 0, y: 0, control: null as Element | null }
let shouldIgnore = (_tap: MouseEvent): boolean => false
const beforeNextTap: (() => unknown)[] = []
const afterNextTap: (() => unknown)[] = []
const afterRelease: (() => unknown)[] = []

function on<E extends Event>(names: string[], run: (event: E) => void): void {
  for (const name of names) addEventListener(name, run as (event: Event) => void, true)
}
on<PointerEvent>(['pointerdown'], (press) => {
  clearTimeout(timer)
  isClickIgnored = false
  isPressed = isTapPending = true
  byFinger = press.pointerType === 'touch'
  pressedAt = press.timeStamp
  byKeys = false
})
on<KeyboardEvent>(['keydown'], ({ key }) => {
  if (key === 'Tab') byKeys = true
  byFinger = false
})
on(['pointerup', 'pointercancel'], () => {
  if (!byFinger) release()
  clearTimeout(timer)
  // Some touches have no 'click' event, so end the touch after a short time.
  timer = window.setTimeout(() => {
    release()
    endPendingTap()
  }, maxClickDelay)
})
// For a finger, call `release` only on 'touchend': before this event, Safari doesn't let the client copy a text.
on(['touchend', 'touchcancel'], release)
// Browsers send 'mousedown' for a finger, too, right before 'click'.
on<MouseEvent>(['mousedown'], (tap) => {
  pressTarget = tap.target as Element
  // On a busy phone, taps arrive late: the user may have tapped before they saw what is now under their finger.
  const isLate = byFinger && pressedAt < seenSince
  if (!isStray(tap) && !isLate) return
  isClickIgnored = true
  // Keeps the focus where it is: a field that lost it would close the phone's keyboard.
  tap.preventDefault()
})
on<MouseEvent>(['click'], (tap) => {
  // The user has selected text in a field with the mouse, and released the button outside the field.
  const hasSelected = pressTarget !== tap.target && pressTarget?.matches(':read-write')
  // Clicks by the keyboard or a script have the `detail` 0, and always count.
  if ((tap.detail > 0 && (isClickIgnored || hasSelected)) || shouldIgnore(tap)) {
    tap.stopImmediatePropagation()
    tap.preventDefault()
  }
  endPendingTap()
})

/**
 * Returns whether this is the second tap of a double tap, and hits another control than the first. It does so by
 * mistake: the first has opened or closed something under the finger.
 */
function isStray({ detail, timeStamp: time, clientX: x, clientY: y, target }: MouseEvent): boolean {
  const control = controlOf(target as Element)
  // Browsers don't always count a finger's taps in `detail`.
  const isSecond =
    detail > 1 ||
    (byFinger &&
      time - lastTap.time < doubleTap.time &&
      Math.hypot(x - lastTap.x, y - lastTap.y) < doubleTap.distance)
  if (isSecond && control !== lastTap.control) return true
  lastTap = { time, x, y, control }
  return false
}

/**
 * Returns the control that `element` belongs to, such as a button, or else its page. A field belongs to its label, because
 * a tap on the label also clicks the field.
 */
const controlOf = (element: Element): Element | null =>
  element.closest('label') ?? element.closest(`${nativeControls}, [role], [tabindex], [data-page]`)

/** Returns whether the last input came from a finger, and not from a mouse or a key. */
export const isByFinger = (): boolean => byFinger

function release(): void {
  isPressed = false
  for (const run of afterRelease.splice(0)) runSafely(run)
}

function endPendingTap(): void {
  isTapPending = false
  for (const run of beforeNextTap.splice(0)) runSafely(run)
  for (const run of afterNextTap.splice(0)) queueTurn(run)
}

/**
 * Ignores taps that the user made before they saw the next frame. Call it when something has appeared or disappeared
 * under their finger.
 */
export function ignoreEarlierTaps(): void {
  seenSince = Infinity
  // Don't use `afterFrame`: on a busy phone its timer runs much later than the frame.
  requestAnimationFrame(() => (seenSince = performance.now()))
}
// When a page, tab, dialog or sheet opens or closes, the elements below it become inert or usable again.
new MutationObserver(ignoreEarlierTaps).observe(document, { attributeFilter: ['inert'], subtree: true })

/** Ignores the click of the current touch. Call it when the touch has had another effect, such as scrolling. */
export function ignoreTap(): void {
  isClickIgnored = true
  endPendingTap()
}

/**
 * Sets the function that decides which taps are ignored. It runs before the tap's handlers, and returns true to ignore
 * the tap.
 */
export function ignoreTapsIf(test: typeof shouldIgnore): void {
  shouldIgnore = test
}

/** Runs `run` when the user lets go of the screen or the mouse button, or at once if neither is pressed. */
export function whenReleased(run: () => void): void {
  if (isPressed) afterRelease.push(run)
  else run()
}

/**
 * Runs `run` right before the handlers of the current tap. If nobody is touching the screen, `run` runs at once. If the
 * touch doesn't become a tap, `run` runs as soon as that is clear.
 */
export function beforeTap(run: () => unknown): void {
  if (isTapPending) beforeNextTap.push(run)
  else runSafely(run)
}

/**
 * Runs `run` in a turn of its own, after the handlers of the current tap. `run` also runs if the touch doesn't become a
 * tap, or if nobody is touching the screen.
 */
export function afterTap(run: () => unknown): void {
  if (isTapPending) afterNextTap.push(run)
  else queueTurn(run)
}

/**
 * Maps each page and each dialog to its element that had the focus last. When the user comes back to the page or
 * dialog, this element gets the focus again.
 */
export const lastFocused = new WeakMap<object, EventTarget | null>()

/**
 * Gives the focus to `element`. Does nothing if `element` is null or undefined.
 *
 * A text field would open the phone's keyboard, so the field's parent element gets the focus instead. But if the user
 * moves around with the Tab key, the field itself gets the focus.
 */
export function refocus(element: EventTarget | null | undefined): void {
  if (!(element instanceof HTMLElement)) return
  const isField = element.matches('input, textarea')
  const target = (isField && !byKeys && element.parentElement) || element
  // An element without a `tabIndex`, such as a page, needs one while it has the focus.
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
