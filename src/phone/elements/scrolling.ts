import { screen } from '../environment'
import { ignoreTap } from './touch'

/** All distances are in units: the screen is 750 units wide. */
interface ScrollHandlers {
  /** The list has scrolled. For `offset`, see the event `scroll` of `Scroller`. */
  scroll(offset: number): void
  /** Returns whether the user can pull the list past its top ("top") or past its last row ("end"). */
  canPull(end: 'top' | 'end'): boolean
  /**
   * Moves the list by `distance` while the user pulls it. `distance` is positive at the top, negative at the end, and 0
   * when the user lets go.
   */
  pull(distance: number): void
  /**
   * The user has pulled the list far enough past its top and let go. With the mouse wheel, `refresh` runs as soon as
   * the user has turned the wheel far enough.
   */
  refresh(): void
  /** The user has reached the end of the list. Runs at most once for each gesture. */
  loading(): void
}

/**
 * How far the user has to pull the list past its top to refresh it, in units: the screen is 750 units wide. During the
 * refresh the header stays open by this distance.
 */
export const openingPull = 100
const longestPull = 220
/** After a pause this long (ms), the wheel starts a new gesture. */
const wheelPause = 250
/** A list goes on scrolling after the user lets go. Once it has stopped for this long (ms), the gesture is over. */
const momentumPause = 400

const toUnits = (pixels: number): number => (pixels * 750) / screen.width

/**
 * Watches how the user scrolls a list by finger, mouse, wheel or keys. Returns a function that stops watching. The
 * element `list` must have the attribute `data-list`.
 */
export function watchScrolling(list: HTMLElement, handlers: ScrollHandlers): () => void {
  const ended = new AbortController()
  const passive = { signal: ended.signal, passive: true }
  const atEnd = () => list.scrollTop + list.clientHeight >= list.scrollHeight - 3

  // Don't load more rows before the first gesture: start with true.
  let hasLoadedMore = true
  /** how far the wheel has pulled the list past its top in the current gesture, in units */
  let wheelPull = 0
  let lastMoved = -Infinity
  function startGesture(): void {
    hasLoadedMore = false
    wheelPull = 0
    lastMoved = performance.now()
  }
  function loadMore(): void {
    if (hasLoadedMore) return
    hasLoadedMore = true
    handlers.loading()
  }

  let lastWheel = -Infinity
  // A new list is at its top, so start with 0: reading `scrollTop` would force a layout of the whole page.
  let lastTop = 0
  list.addEventListener(
    'scroll',
    () => {
      const down = list.scrollTop > lastTop
      lastTop = list.scrollTop
      handlers.scroll(-toUnits(lastTop))
      const now = performance.now()
      if (now - lastMoved > momentumPause) return
      lastMoved = now
      if (down && atEnd()) loadMore()
    },
    passive,
  )

  list.addEventListener(
    'wheel',
    (event) => {
      if (event.ctrlKey || !isOwnEvent(event)) return
      const now = performance.now()
      const hasRested = event.timeStamp - lastWheel > wheelPause
      lastWheel = event.timeStamp
      if (hasRested && now - lastMoved > wheelPause) {
        startGesture()
        // Only a gesture that starts at the top may refresh the list. `Infinity` prevents the call of `refresh` below.
        if (list.scrollTop > 0) wheelPull = Infinity
      }
      lastMoved = now
      if (event.deltaY > 0 && atEnd()) loadMore()
      if (event.deltaY >= 0 || list.scrollTop > 0 || !handlers.canPull('top')) return
      const before = wheelPull
      wheelPull += toUnits(-event.deltaY)
      if (before < openingPull && wheelPull >= openingPull) handlers.refresh()
    },
    passive,
  )

  list.addEventListener(
    'keydown',
    (event) => {
      const down = ['ArrowDown', 'PageDown', 'End', ' '].includes(event.key)
      if (!down || (event.target !== list && event.key === ' ') || isField(event.target)) return
      if (!event.repeat) startGesture()
      if (atEnd()) loadMore()
    },
    passive,
  )

  /** "top" or "end" while the user pulls the list past it; "none" if the list doesn't follow the finger or the mouse */
  let gesture: 'undecided' | 'top' | 'end' | 'scroll' | 'none' = 'none'
  let start = { x: 0, y: 0, scroll: 0 }
  let pulled = 0
  function press(x: number, y: number): void {
    gesture = 'undecided'
    start = { x, y, scroll: list.scrollTop }
  }
  function decide(dx: number, dy: number): void {
    // Wait until the finger has moved a few pixels. Before that the direction isn't clear, and it may still be a tap.
    if (gesture !== 'undecided' || Math.hypot(dx, dy) <= 6) return
    if (Math.abs(dx) > Math.abs(dy)) gesture = 'none'
    else if (dy > 0 && list.scrollTop <= 0 && handlers.canPull('top')) gesture = 'top'
    else if (dy < 0 && atEnd() && handlers.canPull('end')) gesture = 'end'
    else gesture = 'scroll'
    startGesture()
  }
  function pull(dy: number): void {
    const distance = gesture === 'top' ? Math.max(0, dy) : Math.min(0, dy)
    // The further the user pulls, the less the list follows.
    pulled =
      Math.sign(distance) * longestPull * (1 - Math.exp(-Math.abs(toUnits(distance)) / (2 * longestPull)))
    handlers.pull(pulled)
    if (gesture === 'top') handlers.scroll(pulled)
  }
  function release(): void {
    const [end, distance] = [gesture, Math.abs(pulled)]
    gesture = 'none'
    lastMoved = performance.now()
    if (!pulled) return
    if (end === 'top' && distance >= openingPull) handlers.refresh()
    if (end === 'end' && distance >= openingPull / 4) loadMore()
    pulled = 0
    handlers.pull(0)
    if (end === 'top') handlers.scroll(0)
  }

  list.addEventListener(
    'touchstart',
    (event) => {
      const [touch, second] = event.touches
      if (second)
        gesture = 'none' // two fingers zoom
      else if (touch && isOwnEvent(event)) press(touch.clientX, touch.clientY)
    },
    passive,
  )
  list.addEventListener(
    'touchmove',
    (event) => {
      const [touch] = event.touches
      if (!touch) return
      const dy = touch.clientY - start.y
      decide(touch.clientX - start.x, dy)
      if (gesture === 'none' || gesture === 'undecided') return
      lastMoved = performance.now()
      if (gesture === 'scroll') return // the browser scrolls the list
      // `pull` moves the list, so the browser mustn't scroll it too.
      if (event.cancelable) event.preventDefault()
      pull(dy)
    },
    { signal: ended.signal, passive: false },
  )
  for (const name of ['touchend', 'touchcancel'] as const) list.addEventListener(name, release, passive)

  list.addEventListener(
    'pointerdown',
    (down) => {
      if (down.pointerType !== 'mouse' || down.button || isField(down.target) || !isOwnEvent(down)) return
      press(down.clientX, down.clientY)
      const over = new AbortController()
      const following = { signal: over.signal, capture: true }
      ended.signal.addEventListener('abort', () => over.abort(), following)
      addEventListener(
        'pointermove',
        (event) => {
          const [dx, dy] = [event.clientX - start.x, event.clientY - start.y]
          decide(dx, dy)
          if (gesture === 'none' || gesture === 'undecided') return
          ignoreTap()
          lastMoved = performance.now()
          if (gesture === 'scroll') list.scrollTop = start.scroll - dy
          else pull(dy)
        },
        following,
      )
      for (const name of ['pointerup', 'pointercancel'] as const) {
        addEventListener(
          name,
          () => {
            over.abort()
            release()
          },
          following,
        )
      }
    },
    passive,
  )

  /** Returns whether an event belongs to this list, and not to a list inside it. */
  function isOwnEvent(event: Event): boolean {
    return event.target instanceof Element && event.target.closest('[data-list]') === list
  }
  return () => ended.abort()
}

const isField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches('input, textarea, select')
