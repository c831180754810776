// Follows a list while the user scrolls it by finger, mouse, wheel or keys, and notices when it is
// pulled past one of its ends.
import { screen } from '../environment'
import { refuseTap } from './touch'

interface Reports {
  /** whether there is anything to pull out past this end */
  pulls(end: 'top' | 'end'): boolean
  /** how far the list is pulled, in units: positive past the top, negative past the end, 0 when let go */
  pull(distance: number): void
  refresh(): void
  loading(): void
  /** 0 at the top, negative further down, positive past the top */
  scroll(offset: number): void
}

/** In units; a pull as long as this is meant. */
export const openingPull = 100
const longestPull = 220
/** A wheel that rests for so long (ms) starts a new gesture. */
const wheelPause = 250
/** A list still runs on after the finger has left it; that belongs to its gesture. */
const runningOn = 400

const toUnits = (pixels: number): number => (pixels * 750) / screen.width

export function watchScrolling(list: HTMLElement, reports: Reports): () => void {
  const ended = new AbortController()
  const passive = { signal: ended.signal, passive: true }
  const atEnd = () => list.scrollTop + list.clientHeight >= list.scrollHeight - 3

  // One movement of the user's asks for more once at most, and moves by scripts never do.
  let asked = true
  let wheeled = 0
  let latest = -Infinity
  function begin(): void {
    asked = false
    wheeled = 0
    latest = performance.now()
  }
  function askForMore(): void {
    if (asked) return
    asked = true
    reports.loading()
  }

  /** when the wheel was turned last; a busy phone hears of it later */
  let turned = -Infinity
  // A new list is at its top. To ask it would cost a layout of the whole page.
  let place = 0
  list.addEventListener(
    'scroll',
    () => {
      const down = list.scrollTop > place
      place = list.scrollTop
      reports.scroll(-toUnits(place))
      const now = performance.now()
      if (now - latest > runningOn) return
      latest = now
      if (down && atEnd()) askForMore()
    },
    passive,
  )

  list.addEventListener(
    'wheel',
    (event) => {
      if (event.ctrlKey || !isInnermost(event)) return
      const now = performance.now()
      const hasRested = event.timeStamp - turned > wheelPause
      turned = event.timeStamp
      if (hasRested && now - latest > wheelPause) {
        begin()
        // Only a wheel that starts at the top pulls there; one that arrives there has scrolled.
        if (list.scrollTop > 0) wheeled = Infinity
      }
      latest = now
      if (event.deltaY > 0 && atEnd()) askForMore()
      if (event.deltaY >= 0 || list.scrollTop > 0 || !reports.pulls('top')) return
      const before = wheeled
      wheeled += toUnits(-event.deltaY)
      if (before < openingPull && wheeled >= openingPull) reports.refresh()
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

  // A finger scrolls by the browser's own means until it pulls past an end; a mouse has only ours.
  let way: 'undecided' | 'top' | 'end' | 'scroll' | 'none' = 'none'
  let start = { x: 0, y: 0, scroll: 0 }
  let pulled = 0
  function press(x: number, y: number): void {
    way = 'undecided'
    start = { x, y, scroll: list.scrollTop }
  }
  function decide(dx: number, dy: number): void {
    // The first pixels don't tell yet, and a tap trembles too.
    if (way !== 'undecided' || Math.hypot(dx, dy) <= 6) return
    if (Math.abs(dx) > Math.abs(dy)) way = 'none'
    else if (dy > 0 && list.scrollTop <= 0 && reports.pulls('top')) way = 'top'
    else if (dy < 0 && atEnd() && reports.pulls('end')) way = 'end'
    else way = 'scroll'
    begin()
  }
  function pull(dy: number): void {
    const distance = way === 'top' ? Math.max(0, dy) : Math.min(0, dy)
    // It gives way more and more slowly.
    pulled =
      Math.sign(distance) * longestPull * (1 - Math.exp(-Math.abs(toUnits(distance)) / (2 * longestPull)))
    reports.pull(pulled)
    if (way === 'top') reports.scroll(pulled)
  }
  function release(): void {
    const [end, distance] = [way, Math.abs(pulled)]
    way = 'none'
    latest = performance.now()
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
        way = 'none' // two fingers zoom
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
      if (way === 'none' || way === 'undecided') return
      latest = performance.now()
      if (way === 'scroll') return
      // Some browsers can't be stopped any more by now. Past an end they find nothing to scroll.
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
          if (way === 'none' || way === 'undecided') return
          refuseTap()
          latest = performance.now()
          if (way === 'scroll') list.scrollTop = start.scroll - dy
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

  /** A list inside of this one scrolls alone. */
  function isInnermost(event: Event): boolean {
    return event.target instanceof Element && event.target.closest('[data-list]') === list
  }
  return () => ended.abort()
}

const isField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches('input, textarea, select')
