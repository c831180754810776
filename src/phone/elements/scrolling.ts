import { screen } from '../environment'
import { ignoreTap, nativeControls } from './touch'

interface ScrollHandlers {
  /** Returns whether the user can pull the list down to refresh it. */
  canPull(): boolean
  /**
   * Moves the list down by `distance` while the user pulls it, and back when they let go: `distance` is then 0. The
   * screen is 750 units wide.
   */
  pull(distance: number): void
  /** The user has pulled the list down far enough and let go, or has turned the mouse wheel up far enough. */
  refresh(): void
  /** The user has reached the end of the list, or scrolls on at its end. Runs at most once for each gesture. */
  loading(): void
}

/**
 * How far the list has to move down to be refreshed, in units: the screen is 750 units wide. During the refresh the list
 * stays open by this distance.
 */
export const openingPull = 100
/** After a pause this long (ms), the wheel starts a new gesture. */
const wheelPause = 250
/** A list goes on scrolling after the user lets go. Once it has rested for this long (ms), the gesture is over. */
const momentumPause = 400

/** Watches how the user scrolls a list by finger, mouse, wheel or keys. `list` must have the attribute `data-list`. */
export function watchScrolling(list: HTMLElement, handlers: ScrollHandlers): void {
  function on<E extends Event>(
    names: string[],
    handle: (event: E) => void,
    options = { passive: true },
  ): void {
    for (const name of names) {
      const handleOwn = (event: Event) => {
        // Leave out the events of a list inside this one.
        if ((event.target as Element).closest('[data-list]') === list) handle(event as E)
      }
      list.addEventListener(name, handleOwn, options)
    }
  }

  // Before the first gesture, the list doesn't load more rows: start with true.
  let hasLoadedMore = true
  let lastMoved = -Infinity
  function startGesture(): void {
    hasLoadedMore = false
    lastMoved = performance.now()
  }
  function loadAtEnd(): void {
    if (hasLoadedMore || list.scrollTop + list.clientHeight < list.scrollHeight - 3) return
    hasLoadedMore = true
    handlers.loading()
  }
  let lastTop = 0
  on(['scroll'], () => {
    const isDown = list.scrollTop > lastTop
    lastTop = list.scrollTop
    // The browser also scrolls without a gesture, for example to a focused element. That loads nothing.
    if (performance.now() - lastMoved > momentumPause) return
    lastMoved = performance.now()
    if (isDown) loadAtEnd()
  })
  on<KeyboardEvent>(['keydown'], ({ key, repeat }) => {
    // Tab moves the focus, and the browser scrolls to the focused element. That loads nothing.
    if (key === 'Tab') lastMoved = -Infinity
    else if (!repeat) startGesture()
    if (['ArrowDown', 'PageDown', 'End'].includes(key)) loadAtEnd()
  })

  let lastWheel = -Infinity
  /** how far the wheel has been turned up since the list was at its top, in pixels */
  let wheeled = 0
  on<WheelEvent>(['wheel'], ({ deltaY, ctrlKey, timeStamp }) => {
    if (ctrlKey) return // The user zooms.
    if (timeStamp - lastWheel > wheelPause) {
      startGesture()
      // Only a gesture that starts at the top refreshes the list.
      wheeled = list.scrollTop > 0 ? -Infinity : 0
    }
    lastWheel = timeStamp
    lastMoved = performance.now()
    if (deltaY > 0) loadAtEnd()
    wheeled -= deltaY
    if (wheeled < 50 || !handlers.canPull()) return
    wheeled = -Infinity
    handlers.refresh()
  })

  let start = { x: 0, y: 0, top: 0 }
  let gesture: 'undecided' | 'pull' | 'scroll' | 'other' = 'other'
  let pulled = 0
  function press(x: number, y: number): void {
    start = { x, y, top: list.scrollTop }
    gesture = 'undecided'
  }
  function move(x: number, y: number): void {
    const [dx, dy] = [x - start.x, y - start.y]
    // Wait until the finger has moved a few pixels. Before that the direction isn't clear, and it may still be a tap.
    if (gesture === 'undecided' && Math.hypot(dx, dy) > 6) {
      if (Math.abs(dx) > Math.abs(dy)) gesture = 'other'
      else gesture = dy > 0 && list.scrollTop <= 0 && handlers.canPull() ? 'pull' : 'scroll'
      startGesture()
    }
    lastMoved = performance.now()
    if (gesture === 'scroll' && dy < 0) loadAtEnd()
    if (gesture !== 'pull') return
    // The list follows the finger at half its speed.
    pulled = Math.max(0, (dy * 750) / screen.width / 2)
    handlers.pull(pulled)
  }
  function release(): void {
    if (pulled >= openingPull) handlers.refresh()
    if (pulled) handlers.pull(0)
    pulled = 0
    gesture = 'other'
  }

  on<TouchEvent>(['touchstart'], ({ touches: [touch, second] }) => {
    if (second) gesture = 'other'
    else press(touch!.clientX, touch!.clientY)
  })
  on<TouchEvent>(
    ['touchmove'],
    (event) => {
      move(event.touches[0]!.clientX, event.touches[0]!.clientY)
      // The browser mustn't scroll the list too.
      if (gesture === 'pull' && event.cancelable) event.preventDefault()
    },
    { passive: false },
  )
  on(['touchend', 'touchcancel'], release)

  // The mouse moves the list like a finger.
  on<PointerEvent>(['pointerdown'], ({ pointerType, clientX, clientY, target }) => {
    if (pointerType === 'mouse' && !(target as Element).matches('input, textarea')) press(clientX, clientY)
  })
  on<PointerEvent>(['pointermove'], ({ pointerType, pointerId, buttons, clientX, clientY }) => {
    if (pointerType !== 'mouse') return
    // Only the left button moves the list. After a context menu has opened, there is no 'pointerup' event.
    if (buttons !== 1) return release()
    move(clientX, clientY)
    if (gesture !== 'pull' && gesture !== 'scroll') return
    // The list also follows the mouse outside of the list.
    list.setPointerCapture(pointerId)
    ignoreTap()
    if (gesture === 'scroll') list.scrollTop = start.top + start.y - clientY
  })
  on<PointerEvent>(['pointerup', 'pointercancel'], ({ pointerType }) => {
    if (pointerType === 'mouse') release()
  })
}

const tabStops = `:is(${nativeControls}, [tabindex="0"]):not([tabindex="-1"], [inert] *)`
// The arrow keys scroll a list only while the focus is in it. So the Tab key stops at a long list itself if nothing above
// the list's lower edge can get the focus.
addEventListener(
  'keydown',
  ({ key }) => {
    if (key !== 'Tab') return
    for (const list of document.querySelectorAll<HTMLElement>('[data-list]')) {
      const firstStop = list.querySelector(tabStops)?.getBoundingClientRect().top ?? Infinity
      const isLong = list.scrollHeight > list.clientHeight
      list.tabIndex = isLong && firstStop > list.getBoundingClientRect().bottom ? 0 : -1
    }
  },
  true,
)
