// What one touch means: a tap, a long press, or the movement of a list. It never counts twice.
import { guarded, turn } from '../turns'

let refused = false
let pressed = false

function on(names: string[], run: (event: Event) => void): void {
  for (const name of names) addEventListener(name, run, true)
}
on(['pointerdown'], () => {
  refused = false
  pressed = true
})
on(['pointerup', 'pointercancel'], () => (pressed = false))
on(['click'], (event) => {
  // A click that the keyboard or a script makes has no touch behind it.
  if (!refused || !(event as MouseEvent).detail) return
  refused = false
  event.stopImmediatePropagation()
  event.preventDefault()
})

/** The touch under way has done its work: its release is no tap for anything. */
export const refuseTap = (): void => {
  refused = true
}

/** Runs at once, or when the finger that touches the screen has left it. */
export function whenReleased(run: () => void): void {
  if (pressed) addEventListener('pointerup', run, { once: true })
  else run()
}

/** In milliseconds; the browser makes a tap of a touch at the latest by then. */
const tapFollows = 60

/** Runs after the tap under way has reached its handler, or soon if there is none. */
export function afterTap(run: () => void): void {
  const over = new AbortController()
  const following = { signal: over.signal, capture: true }
  let timer = 0
  const finish = () => {
    if (over.signal.aborted) return
    clearTimeout(timer)
    over.abort()
    guarded(run)
  }
  const wait = () => {
    clearTimeout(timer)
    timer = window.setTimeout(finish, tapFollows)
  }
  addEventListener('click', () => turn(finish), { ...following, once: true })
  addEventListener('pointerup', wait, following)
  addEventListener('pointercancel', wait, following)
  if (!pressed) wait()
}

/** Gives the focus back to who had it. Fields do without: it would bring the keyboard, and count as a visit. */
export function refocus(element: EventTarget | null | undefined): void {
  if (element instanceof HTMLElement && !element.matches('input, textarea'))
    element.focus({ preventScroll: true })
}

/** Elements take their flags as an attribute's text too, where "false" is off. */
export const isOn = (flag: unknown): boolean => flag === '' || (Boolean(flag) && flag !== 'false')
