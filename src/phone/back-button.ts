// The Back button: the browser's own button or gesture, and the Escape key.
import { cancelTop, isBackBlocked } from './dialogs'
import { goBack } from './navigator'
import { queueLast } from './turns'

/** How many times in a row the user can go back without touching the screen in between. */
const maxSteps = 10

/**
 * Handles Back: closes the topmost dialog, or else calls `goBack` for the visible page. Earlier taps take effect
 * first, however busy the phone is: if one of them opens a page, Back closes that page and not the form below it.
 * `whenIgnored` runs if Back does nothing, because of a dialog that needs an answer, a pending submission or a moving
 * page.
 */
export function back(whenIgnored?: () => void): void {
  const wasBlocked = isBackBlocked()
  queueLast(() => (cancelTop() ?? (!wasBlocked && !isBackBlocked() && goBack())) || whenIgnored?.())
}

/**
 * Calls `back` when the user presses the browser's Back button or the Escape key. Call it once, when the phone starts.
 */
export function watchForBack(): void {
  // The button needs an entry in the browser's history to go back from. Browsers skip entries that a page adds by
  // itself, and count only one for each touch.
  let entry = Number(history.state) || 0
  addEventListener('click', () => entry < maxSteps && history.pushState(++entry, ''), true)
  addEventListener('popstate', ({ state }) => {
    const steps = entry - Number(state)
    entry -= steps
    // If Back was ignored, return to the entry that was left: it still exists, and counts as before.
    if (steps > 0) back(() => history.go(steps))
  })
  addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.isComposing) back()
  })
}
