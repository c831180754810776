// Remembers what has changed on the screen. On a busy phone, taps arrive late: by then, a dialog, another page or
// another row may have appeared under the finger.
import { afterFrame } from '../load-order'

interface Update {
  changes: MutationRecord[]
  /** when the browser had painted the changes; Infinity until then */
  paintedAt: number
}

/** No tap arrives later than this, in milliseconds. */
export const longestDelay = 10_000
let updates: Update[] = []

new MutationObserver((changes) => {
  const update: Update = { changes, paintedAt: Infinity }
  const oldest = performance.now() - longestDelay
  updates = [...updates.filter(({ paintedAt }) => paintedAt > oldest), update]
  void afterFrame().then(() => (update.paintedAt = performance.now()))
}).observe(document, {
  subtree: true,
  childList: true,
  characterData: true,
  // Pages and sheets are inert while something covers them. The other attributes belong to tick boxes and switches.
  attributeFilter: ['inert', 'aria-pressed', 'aria-checked'],
})

/** Returns the first node in `target` that the change has added, moved or uncovered. Returns null if there is none. */
function firstMoved({ target, addedNodes, removedNodes, nextSibling }: MutationRecord): Node | null {
  if (![...addedNodes, ...removedNodes].some((node) => node instanceof Element)) return null
  // The children of an element with `data-layers` lie on top of each other, such as pages and dialogs. When one of them
  // is removed, it uncovers the others.
  const areLayers = target instanceof Element && target.matches('[data-layers]')
  return areLayers ? target.firstChild : (addedNodes[0] ?? nextSibling)
}

const isInOrAfter = (element: Node, start: Node): boolean =>
  start.contains(element) || !!(start.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_FOLLOWING)

/**
 * Returns whether `element` has appeared or moved on the screen after `time`, or its control has changed its text or
 * state. `time` is the `timeStamp` of an event. `control` is the button or row that `element` belongs to.
 */
export const hasChangedSince = (time: number, element: Node, control: Node | null): boolean =>
  updates.some(
    ({ paintedAt, changes }) =>
      paintedAt > time &&
      changes.some((change) => {
        const isInert = change.attributeName === 'inert'
        const moved = isInert ? change.target : firstMoved(change)
        if (!moved) return !!control?.contains(change.target)
        return !!moved.parentNode?.contains(element) && isInOrAfter(element, moved)
      }),
  )
