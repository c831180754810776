// v-tap and v-longpress. The innermost element with a tap takes it alone; without a handler it only
// keeps the tap from what lies around and beneath it.
import type { Directive, DirectiveBinding } from 'vue'
import { guarded } from '../turns'
import { isButton, isByFinger, refuseTap } from './touch'

type Handler<E> = ((event: E) => unknown) | null | undefined
/** By the component that gave it: a widget's root may have a handler of its own and the one on the widget's tag. */
type Handlers<E> = Map<unknown, Handler<E>>

/**
 * A directive that prepares its element once, and afterwards only keeps the handlers up to date. `offer` hears each
 * time whether there are any.
 */
function directive<E extends Event>(
  prepare: (element: HTMLElement, handlers: { any(): boolean; run(event: E): void }) => void,
  offer?: (element: HTMLElement, isTaken: boolean) => void,
): Directive<HTMLElement, Handler<E>> {
  const known = new WeakMap<HTMLElement, Handlers<E>>()
  const keep = (element: HTMLElement, { instance, value }: DirectiveBinding<Handler<E>>) => {
    const handlers: Handlers<E> = known.get(element) ?? new Map()
    handlers.set(instance, value)
    offer?.(element, [...handlers.values()].some(Boolean))
    if (known.has(element)) return
    known.set(element, handlers)
    prepare(element, {
      any: () => [...handlers.values()].some(Boolean),
      run: (event) => {
        for (const handler of handlers.values()) guarded(() => handler?.(event))
      },
    })
  }
  return { beforeMount: keep, updated: keep }
}

/** Follows a finger from its press; `end` runs once: when it leaves, with the event of that, or when it moves on. */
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

const answered = new WeakSet<Event>()

/** What the keyboard reaches of those that take taps, because and as long as they do. */
const reached = new WeakMap<HTMLElement, HTMLElement>()

/**
 * What takes taps is a button, or what its template says that it is, and Tab leads to it. A card that holds buttons
 * can't be one itself: its part with `data-keys` is the button, and the card still takes the taps.
 */
function offerToKeys(element: HTMLElement, isTaken: boolean): void {
  const former = reached.get(element)
  if (isTaken === !!former) return
  if (former) {
    reached.delete(element)
    for (const one of [element, former]) one.removeAttribute('tabindex')
    if (former.getAttribute('role') === 'button') former.removeAttribute('role')
  } else if (!element.matches(`${isButton}, [tabindex], [role=dialog]`)) {
    const part = element.querySelector<HTMLElement>('[data-keys]:not([tabindex])') ?? element
    reached.set(element, part)
    element.tabIndex = -1
    part.tabIndex = 0
    if (!part.hasAttribute('role')) part.setAttribute('role', 'button')
  }
}

const takesTaps = new WeakSet<HTMLElement>()
const takesKeys = new WeakSet<HTMLElement>()

function clickByKeys(element: HTMLElement): void {
  // A sheet has the focus when it opens, and is no button.
  if (takesKeys.has(element) || element.matches('[role=dialog]')) return
  takesKeys.add(element)
  element.addEventListener('keydown', (event) => {
    const isMeant = event.target === (reached.get(element) ?? element)
    if (!isMeant || element.matches(isButton) || !['Enter', ' '].includes(event.key)) return
    event.preventDefault()
    if (!event.repeat) element.click()
  })
}

export const vTap = directive<MouseEvent>((element, handlers) => {
  takesTaps.add(element)
  element.addEventListener('click', (event) => {
    event.stopPropagation()
    handlers.run(event)
  })
  clickByKeys(element)
  element.addEventListener('pointerdown', (event) => {
    if (event.button || answered.has(event)) return
    answered.add(event)
    // Covers and panels take taps too, but they are no buttons that give way.
    const large = element.offsetWidth * element.offsetHeight > 0.3 * innerWidth * innerHeight
    if (large || !handlers.any()) return
    element.classList.add('tapped')
    whilePressed(event, () => element.classList.remove('tapped'))
  })
}, offerToKeys)

const held = new WeakSet<Event>()
/** How long a long press lasts at least, in milliseconds. */
const longPress = 500

export const vLongpress = directive<MouseEvent>((element, handlers) => {
  element.classList.add('pressable')
  // The menu key, a mouse's other button and screen readers have this for it; for a finger it only comes besides.
  element.addEventListener('contextmenu', (event) => {
    event.preventDefault()
    if (held.has(event) || isByFinger()) return
    held.add(event)
    handlers.run(event)
  })
  clickByKeys(element)
  element.addEventListener('click', (event) => {
    // Where a tap does nothing, Enter does the same.
    if (!event.detail && !takesTaps.has(element)) handlers.run(event)
  })
  element.addEventListener('pointerdown', (event) => {
    if (event.button || !event.isPrimary || held.has(event)) return
    held.add(event)
    const run = () => {
      refuseTap()
      handlers.run(event)
    }
    const finish = whilePressed(event, (left) => {
      clearTimeout(timer)
      // A busy phone may hear of the release before its timer.
      if (left?.type === 'pointerup' && left.timeStamp - event.timeStamp >= longPress) run()
    })
    const timer = setTimeout(() => {
      finish()
      run()
    }, longPress)
  })
}, offerToKeys)
