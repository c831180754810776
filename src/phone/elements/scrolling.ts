// Follows a list while the user scrolls it by finger, mouse, wheel or keys, and notices when they pull it past one of
// its ends. Distances are in units: the screen is 750 units wide.
import { screen } from '../environment'
import { ignoreTap } from './touch'

interface ScrollHandlers {
  /** returns whether the list has a header or footer to pull out at this end */
  canPull(end: 'top' | 'end'): boolean
  /**
   * runs while the user pulls the list: `distance` is positive past the top, negative past the end, and 0 when they let
   * go
   */
  pull(distance: number): void
  /** runs when the user has pulled the header far enough for a refresh */
  refresh(): void
  /** runs when the user reaches the end of the list, at most once for each gesture */
  loading(): void
  /**
   * runs when the list scrolls: `offset` is 0 at the top, negative further down, and positive if it is pulled past the
   * top
   */
  scroll(offset: number): void
}

/** How far the user has to pull the header for a refresh, in units: the screen is 750 units wide. */
export const openingPull = 100
const longestPull = 220
/** After a pause this long (ms), the wheel starts a new gesture. */
const wheelPause = 250
/** A list goes on scrolling after the finger has left it. If it stops for this long (ms), the gesture is over. */
const momentumPause = 400

const toUnits = (pixels: number): number => (pixels * 750) / screen.width

/**
 * Watches how the user scrolls a list, which must have the attribute `data-list`. Returns a function that stops the
 * watching. Distances are in units: the screen is 750 units wide. These `handlers` are called:
 * - `scroll(offset)` when the list scrolls: `offset` is 0 at the top, negative further down.
 * - `canPull(end)` to find out whether the user can pull the list past its top or its end.
 * - `pull(distance)` while they do that: the caller has to move the list by `distance`, which is negative at the end,
 *   and 0 when they let go.
 * - `refresh()` when they have pulled the list far enough past its top.
 * - `loading()` when they reach its end, at most once for each gesture.
 */
export function watchScrolling(list: HTMLElement, handlers: ScrollHandlers): () => void {
  const ended = new AbortController()
  const passive = { signal: ended.signal, passive: true }
  const atEnd = () => list.scrollTop + list.clientHeight >= list.scrollHeight - 3

  /**
   * true if the current gesture has already loaded more rows: each gesture does that only once. It is true at first,
   * because a script that scrolls the list mustn't load any.
   */
  let hasLoadedMore = true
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

  /** the time of the last 'wheel' event (its `timeStamp`): a busy phone may handle the event much later */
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
      if (event.ctrlKey || !isInnermost(event)) return
      const now = performance.now()
      const hasRested = event.timeStamp - lastWheel > wheelPause
      lastWheel = event.timeStamp
      if (hasRested && now - lastMoved > wheelPause) {
        startGesture()
        // A gesture that starts further down in the list mustn't refresh the list when it reaches the top. `Infinity`
        // prevents that.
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

  // For a finger, the browser scrolls the list, and the code below only pulls the list past its ends. For a mouse, the
  // code below does both.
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
      else if (touch && isInnermost(event)) press(touch.clientX, touch.clientY)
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
      if (gesture === 'scroll') return
      // The user pulls the list past its top or end, so keep the browser from scrolling it. If the event can't be
      // cancelled any more, that does no harm: there is nothing left to scroll.
      if (event.cancelable) event.preventDefault()
      pull(dy)
    },
    { signal: ended.signal, passive: false },
  )
  for (const name of ['touchend', 'touchcancel'] as const) list.addEventListener(name, release, passive)

  list.addEventListener(
    'pointerdown',
    (down) => {
      if (down.pointerType !== 'mouse' || down.button || isField(down.target) || !isInnermost(down)) return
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

  /** Returns false for an event in another list inside of this one: the inner list scrolls by itself. */
  function isInnermost(event: Event): boolean {
    return event.target instanceof Element && event.target.closest('[data-list]') === list
  }
  return () => ended.abort()
}

const isField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches('input, textarea, select')
