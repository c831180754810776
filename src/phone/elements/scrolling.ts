// Follows a list while the user scrolls it by finger, mouse, wheel or keys, and recognises when it is pulled past one
// of its ends. Distances are in units of a screen 750 wide.
import { screen } from '../environment'
import { refuseTap } from './touch'

interface Reports {
  /** returns whether the list has a header or footer to pull out at this end */
  canPull(end: 'top' | 'end'): boolean
  /** runs while the list is pulled: `distance` is positive past the top, negative past the end, and 0 when let go */
  pull(distance: number): void
  /** runs when the user has pulled the header far enough */
  refresh(): void
  /** runs when the user reaches the end, once for each gesture */
  loading(): void
  /** runs on scrolling: `offset` is 0 at the top, negative further down, positive past the top */
  scroll(offset: number): void
}

/** How far the user has to pull the header for a refresh. */
export const openingPull = 100
const longestPull = 220
/** After a pause this long (ms), the wheel starts a new gesture. */
const wheelPause = 250
/** A list goes on scrolling after the finger has left it. After a pause this long (ms), the gesture is over. */
const momentumPause = 400

const toUnits = (pixels: number): number => (pixels * 750) / screen.width

/** Calls the functions of `reports` while the user scrolls or pulls the list. Returns a function that ends this. */
export function watchScrolling(list: HTMLElement, reports: Reports): () => void {
  const ended = new AbortController()
  const passive = { signal: ended.signal, passive: true }
  const atEnd = () => list.scrollTop + list.clientHeight >= list.scrollHeight - 3

  // Each gesture loads more rows only once, and scrolling by scripts never does.
  let hasAskedForMore = true
  let wheelPull = 0
  let lastMoved = -Infinity
  function begin(): void {
    hasAskedForMore = false
    wheelPull = 0
    lastMoved = performance.now()
  }
  function askForMore(): void {
    if (hasAskedForMore) return
    hasAskedForMore = true
    reports.loading()
  }

  /** when the wheel was last turned, by the time of the event: a busy phone handles it later */
  let lastWheel = -Infinity
  // A new list is at its top. Reading its `scrollTop` would force a layout of the whole page.
  let lastTop = 0
  list.addEventListener(
    'scroll',
    () => {
      const down = list.scrollTop > lastTop
      lastTop = list.scrollTop
      reports.scroll(-toUnits(lastTop))
      const now = performance.now()
      if (now - lastMoved > momentumPause) return
      lastMoved = now
      if (down && atEnd()) askForMore()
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
        begin()
        // A gesture that first has to scroll up doesn't refresh the list.
        if (list.scrollTop > 0) wheelPull = Infinity
      }
      lastMoved = now
      if (event.deltaY > 0 && atEnd()) askForMore()
      if (event.deltaY >= 0 || list.scrollTop > 0 || !reports.canPull('top')) return
      const before = wheelPull
      wheelPull += toUnits(-event.deltaY)
      if (before < openingPull && wheelPull >= openingPull) reports.refresh()
    },
    passive,
  )

  list.addEventListener(
    'keydown',
    (event) => {
      const down = ['ArrowDown', 'PageDown', 'End', ' '].includes(event.key)
      if (!down || (event.target !== list && event.key === ' ') || isField(event.target)) return
      if (!event.repeat) begin()
      if (atEnd()) askForMore()
    },
    passive,
  )

  // For a finger the browser scrolls, until the list is pulled past an end. For a mouse everything is done here.
  let gesture: 'undecided' | 'top' | 'end' | 'scroll' | 'none' = 'none'
  let start = { x: 0, y: 0, scroll: 0 }
  let pulled = 0
  function press(x: number, y: number): void {
    gesture = 'undecided'
    start = { x, y, scroll: list.scrollTop }
  }
  function decide(dx: number, dy: number): void {
    // The first pixels don't show the direction yet, and may belong to a tap.
    if (gesture !== 'undecided' || Math.hypot(dx, dy) <= 6) return
    if (Math.abs(dx) > Math.abs(dy)) gesture = 'none'
    else if (dy > 0 && list.scrollTop <= 0 && reports.canPull('top')) gesture = 'top'
    else if (dy < 0 && atEnd() && reports.canPull('end')) gesture = 'end'
    else gesture = 'scroll'
    begin()
  }
  function pull(dy: number): void {
    const distance = gesture === 'top' ? Math.max(0, dy) : Math.min(0, dy)
    // The further the list is pulled, the less it follows.
    pulled =
      Math.sign(distance) * longestPull * (1 - Math.exp(-Math.abs(toUnits(distance)) / (2 * longestPull)))
    reports.pull(pulled)
    if (gesture === 'top') reports.scroll(pulled)
  }
  function release(): void {
    const [end, distance] = [gesture, Math.abs(pulled)]
    gesture = 'none'
    lastMoved = performance.now()
    if (!pulled) return
    if (end === 'top' && distance >= openingPull) reports.refresh()
    if (end === 'end' && distance >= openingPull / 4) askForMore()
    pulled = 0
    reports.pull(0)
    if (end === 'top') reports.scroll(0)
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
      // Some browsers can't be stopped at this point any more, but past an end they have nothing to scroll.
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
          refuseTap()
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

  /** Returns false for an event in another list inside of this one, which scrolls by itself. */
  function isInnermost(event: Event): boolean {
    return event.target instanceof Element && event.target.closest('[data-list]') === list
  }
  return () => ended.abort()
}

const isField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches('input, textarea, select')
