// The directives `v-tap` and `v-longpress`. Only the innermost element with `v-tap` gets a tap. Without a handler it
// ignores the tap, and so protects the elements around and below it.
import type { Directive, DirectiveBinding } from 'vue'
import { guarded } from '../turns'
import { isByFinger, nativeControls, refuseTap } from './touch'

type Handler<E> = ((event: E) => unknown) | null | undefined
/** By component: the root element of a widget may have a handler of the widget, and one of the page that uses it. */
type Handlers<E> = Map<unknown, Handler<E>>

/**
 * Creates a directive. `prepare` runs once for each element; `handlers` are always the current ones. `whenChanged`
 * runs after each update.
 */
function directive<E extends Event>(
  prepare: (element: HTMLElement, handlers: { any(): boolean; run(event: E): void }) => void,
  whenChanged?: (element: HTMLElement, hasHandler: boolean) => void,
): Directive<HTMLElement, Handler<E>> {
  const handlersOf = new WeakMap<HTMLElement, Handlers<E>>()
  const update = (element: HTMLElement, { instance, value }: DirectiveBinding<Handler<E>>) => {
    const handlers: Handlers<E> = handlersOf.get(element) ?? new Map()
    handlers.set(instance, value)
    whenChanged?.(element, [...handlers.values()].some(Boolean))
    if (handlersOf.has(element)) return
    handlersOf.set(element, handlers)
    prepare(element, {
      any: () => [...handlers.values()].some(Boolean),
      run: (event) => {
        for (const handler of handlers.values()) guarded(() => handler?.(event))
      },
    })
  }
  return { beforeMount: update, updated: update }
}

/**
 * Follows a press and runs `end` once: with an event when the finger leaves the screen, or without one when it moves.
 * Returns a function that ends this early.
 */
function whilePressed(down: PointerEvent, end: (left?: Event) => void): () => void {
  const over = new AbortController()
  const following = { signal: over.signal, capture: true }
  const finish = (left?: Event) => {
    if (over.signal.aborted) return
    over.abort()
    end(left)
  }
  for (const name of ['pointerup', 'pointercancel']) addEventListener(name, finish, following)
  addEventListener(
    'pointermove',
    (event) => {
      if (Math.hypot(event.clientX - down.clientX, event.clientY - down.clientY) > 10) finish()
    },
    following,
  )
  return finish
}

const handledPresses = new WeakSet<Event>()

/**
 * For each element with a handler, the element that the Tab key reaches: the same one, or its part with `data-keys`.
 */
const keyTargets = new WeakMap<HTMLElement, HTMLElement>()

/**
 * Makes an element with a handler reachable by the Tab key, as a button unless its template sets another role. A card
 * that contains buttons can't be a button itself: there its part with `data-keys` is one, while the card still gets
 * the taps.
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
const hasKeyListener = new WeakSet<HTMLElement>()

/** Lets Enter and the space key click an element. */
function clickByKeys(element: HTMLElement): void {
  // A dialog gets the focus when it opens, but isn't a button.
  if (hasKeyListener.has(element) || element.matches('[role=dialog]')) return
  hasKeyListener.add(element)
  element.addEventListener('keydown', (event) => {
    const isTarget = event.target === (keyTargets.get(element) ?? element)
    if (!isTarget || element.matches(nativeControls) || !['Enter', ' '].includes(event.key)) return
    event.preventDefault()
    if (!event.repeat) element.click()
  })
}

/** Runs its handler when the element is tapped: `v-tap="open"`. */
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
    // Covers and panels can be tapped too, but they don't look pressed like a button.
    const large = element.offsetWidth * element.offsetHeight > 0.3 * innerWidth * innerHeight
    if (large || !handlers.any()) return
    element.classList.add('tapped')
    whilePressed(event, () => element.classList.remove('tapped'))
  })
}, updateKeyTarget)

const handledEvents = new WeakSet<Event>()
/** How long a long press lasts at least, in milliseconds. */
const longPress = 500

/** Runs its handler when the element is pressed for half a second, or when the user opens its context menu. */
export const vLongpress = directive<MouseEvent>((element, handlers) => {
  element.classList.add('pressable')
  // The menu key, the right mouse button and screen readers send this event instead of a long press. A finger's long
  // press sends it in addition.
  element.addEventListener('contextmenu', (event) => {
    event.preventDefault()
    if (handledEvents.has(event) || isByFinger()) return
    handledEvents.add(event)
    handlers.run(event)
  })
  clickByKeys(element)
  element.addEventListener('click', (event) => {
    // If a tap does nothing, Enter does the same as a long press.
    if (!event.detail && !hasTap.has(element)) handlers.run(event)
  })
  element.addEventListener('pointerdown', (event) => {
    if (event.button || !event.isPrimary || handledEvents.has(event)) return
    handledEvents.add(event)
    const run = () => {
      refuseTap()
      handlers.run(event)
    }
    const finish = whilePressed(event, (left) => {
      clearTimeout(timer)
      // A busy phone may handle the release before the timer.
      if (left?.type === 'pointerup' && left.timeStamp - event.timeStamp >= longPress) run()
    })
    const timer = setTimeout(() => {
      finish()
      run()
    }, longPress)
  })
}, updateKeyTarget)
