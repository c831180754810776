// Remembers what has changed on the screen. On a busy phone, taps arrive late: by then, a dialog, another page or
// another row may have appeared under the finger.
import { afterFrame } from '../after-frame'

interface Change {
  /** the element or text that has changed. The references are weak, so that closed pages don't stay in memory. */
  target: WeakRef<Node>
  /** the first node that was added, moved or uncovered, if any */
  moved: WeakRef<Node> | null
}
interface Update {
  changes: Change[]
  /** when the browser had painted the changes; Infinity until then */
  paintedAt: number
}

/** No tap arrives later than this, in milliseconds. */
export const longestDelay = 10_000
let updates: Update[] = []

new MutationObserver((records) => {
  const update: Update = { changes: records.map(toChange), paintedAt: Infinity }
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

function toChange(record: MutationRecord): Change {
  const moved = record.attributeName === 'inert' ? record.target : firstMoved(record)
  return { target: new WeakRef(record.target), moved: moved && new WeakRef(moved) }
}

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
      changes.some(({ target, moved }) => {
        const [changed, start] = [target.deref(), moved?.deref()]
        if (!moved) return !!changed && !!control?.contains(changed)
        return !!start?.parentNode?.contains(element) && isInOrAfter(element, start)
      }),
  )
