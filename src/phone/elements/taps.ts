// The directives `v-tap` and `v-longpress`. A tap runs only the handler of the innermost element with `v-tap`. If that
// handler is undefined, the tap does nothing.
import type { Directive, DirectiveBinding } from 'vue'
import { runSafely } from '../turns'
import { ignoreTap, isByFinger, nativeControls } from './touch'

type Handler<E> = ((event: E) => unknown) | null | undefined
/**
 * The handlers of one element, by component. The root element of a widget may have one handler of the widget itself,
 * and one of the page that uses the widget.
 */
type Handlers<E> = Map<unknown, Handler<E>>

interface ElementHandlers<E> {
  /** Returns whether the element has a handler now. */
  any(): boolean
  run(event: E): void
}

/**
 * Creates a directive whose value is an event handler, as in `v-tap="open"`. `prepare` adds the event listeners, and
 * runs once for each element. `whenRendered` runs each time the element is rendered.
 */
function directive<E extends Event>(
  prepare: (element: HTMLElement, handlers: ElementHandlers<E>) => void,
  whenRendered?: (element: HTMLElement, hasHandler: boolean) => void,
): Directive<HTMLElement, Handler<E>> {
  const handlersOf = new WeakMap<HTMLElement, Handlers<E>>()
  const update = (element: HTMLElement, { instance, value }: DirectiveBinding<Handler<E>>) => {
    const handlers: Handlers<E> = handlersOf.get(element) ?? new Map()
    handlers.set(instance, value)
    whenRendered?.(element, [...handlers.values()].some(Boolean))
    if (handlersOf.has(element)) return
    handlersOf.set(element, handlers)
    prepare(element, {
      any: () => [...handlers.values()].some(Boolean),
      run: (event) => {
        for (const handler of handlers.values()) runSafely(() => handler?.(event))
      },
    })
  }
  return { beforeMount: update, updated: update }
}

/** Calls `end` when the user lets go or moves the finger. */
function whenPressEnds(down: PointerEvent, end: () => void): void {
  const over = new AbortController()
  const following = { signal: over.signal, capture: true }
  const finish = () => {
    over.abort()
    end()
  }
  for (const name of ['pointerup', 'pointercancel']) addEventListener(name, finish, following)
  addEventListener(
    'pointermove',
    (event) => {
      if (Math.hypot(event.clientX - down.clientX, event.clientY - down.clientY) > 10) finish()
    },
    following,
  )
}

const handledPresses = new WeakSet<Event>()

/**
 * maps each element that `updateKeyTarget` has changed to its button for the keyboard: the part with `data-keys`, or
 * else the element itself
 */
const keyTargets = new WeakMap<HTMLElement, HTMLElement>()

/**
 * Turns an element into a button for the keyboard and for screen readers, as long as the element has a handler. Doesn't
 * change dialogs, elements with a `tabindex` of their own, or the browser's own buttons, links and fields.
 *
 * A card that contains buttons can't be a button itself: mark a part of the card with the attribute `data-keys`, and
 * this part becomes the button.
 */
function updateKeyTarget(element: HTMLElement, hasHandler: boolean): void {
  const former = keyTargets.get(element)
  if (hasHandler === !!former) return
  if (former) {
    keyTargets.delete(element)
    for (const one of [element, former]) one.removeAttribute('tabindex')
    if (former.getAttribute('role') === 'button') former.removeAttribute('role')
  } else if (!element.matches(`${nativeControls}, [tabindex], [role=dialog]`)) {
    const part = element.querySelector<HTMLElement>('[data-keys]:not([tabindex])') ?? element
    keyTargets.set(element, part)
    element.tabIndex = -1
    part.tabIndex = 0
    if (!part.hasAttribute('role')) part.setAttribute('role', 'button')
  }
}

const hasTap = new WeakSet<HTMLElement>()

function clickByKeys(element: HTMLElement): void {
  element.addEventListener('keydown', (event) => {
    const isTarget = event.target === (keyTargets.get(element) ?? element)
    // An element with both directives has two listeners: the second one finds the event already handled.
    if (!isTarget || event.defaultPrevented || !['Enter', ' '].includes(event.key)) return
    // A dialog has the focus when it opens, but Enter must not click it: it isn't a button.
    if (element.matches(`${nativeControls}, [role=dialog]`)) return
    event.preventDefault()
    if (!event.repeat) element.click()
  })
}

/**
 * The directive `v-tap="open"`: runs the handler `open` when the user taps the element, or presses Enter or the space
 * key on it.
 */
export const vTap = directive<MouseEvent>((element, handlers) => {
  hasTap.add(element)
  element.addEventListener('click', (event) => {
    event.stopPropagation()
    handlers.run(event)
  })
  clickByKeys(element)
  element.addEventListener('pointerdown', (event) => {
    if (event.button || handledPresses.has(event)) return
    handledPresses.add(event)
    // Large elements, such as covers and panels, can be tapped too, but they don't look pressed like a button.
    const large = element.offsetWidth * element.offsetHeight > 0.3 * innerWidth * innerHeight
    if (large || !handlers.any()) return
    element.classList.add('tapped')
    whenPressEnds(event, () => element.classList.remove('tapped'))
  })
}, updateKeyTarget)

const handledEvents = new WeakSet<Event>()
const longPress = 500

/**
 * The directive `v-longpress="remove"`: runs the handler `remove` when the user presses the element for half a second
 * or opens its context menu. If the element has no `v-tap`, Enter and the space key run `remove` too.
 */
export const vLongpress = directive<MouseEvent>((element, handlers) => {
  element.classList.add('pressable')
  // The menu key, the right mouse button and screen readers send 'contextmenu'. A finger does too, but its long press
  // is handled below.
  element.addEventListener('contextmenu', (event) => {
    event.preventDefault()
    if (handledEvents.has(event) || isByFinger()) return
    handledEvents.add(event)
    handlers.run(event)
  })
  clickByKeys(element)
  element.addEventListener('click', (event) => {
    // Enter sends a click with `detail` 0. On an element without `v-tap`, Enter does the same as a long press.
    if (!event.detail && !hasTap.has(element)) handlers.run(event)
  })
  element.addEventListener('pointerdown', (event) => {
    if (event.button || !event.isPrimary || handledEvents.has(event)) return
    handledEvents.add(event)
    const timer = setTimeout(() => {
      ignoreTap()
      handlers.run(event)
    }, longPress)
    whenPressEnds(event, () => clearTimeout(timer))
  })
}, updateKeyTarget)
