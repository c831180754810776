// The Back button: the browser's own button or gesture, and the Escape key.
import { isBackBlocked, openDialogs } from './dialogs'
import { forgetClosed, goBackOnPage, isMoving } from './navigator'
import { queueLast } from './turns'

/** The client adds at most this many entries to the browser's history, so that Back can still leave the client. */
const maxEntries = 10

/**
 * Returns the function that Back calls now: it cancels the topmost dialog, or goes back on the visible page. Returns
 * undefined while Back does nothing, because a dialog needs an answer, a page is moving or something is being submitted.
 */
function backAction(): (() => void) | undefined {
  const dialog = openDialogs.at(-1)
  if (dialog) return dialog.cancel
  return isMoving() || isBackBlocked() ? undefined : goBackOnPage
}

/**
 * Handles Back. Earlier taps take effect first. If they open or close a dialog or a page, Back is ignored, because the
 * user hasn't seen that yet. `whenIgnored` runs if Back does nothing.
 */
export function back(whenIgnored = () => {}): void {
  const seen = backAction()
  queueLast(() => (seen && seen === backAction() ? seen() : whenIgnored()))
}

/**
 * Makes the browser's Back button and the Escape key go back in the client, as `back` does. Call it once, when the
 * phone starts.
 */
export function watchForBack(): void {
  // The browser's Back button sends 'popstate' only if the client has added an entry to the browser's history. Browsers
  // skip entries that were added without a tap, so add one at each tap.
  let entry = Number(history.state) || 0
  addEventListener('click', () => entry < maxEntries && history.pushState(++entry, ''), true)
  addEventListener('popstate', ({ state }) => {
    forgetClosed()
    const steps = entry - Number(state)
    entry -= steps
    // If the client ignores Back, go forward again in the browser's history, so that the Back button still works later.
    if (steps > 0) back(() => history.go(steps))
  })
  addEventListener('keydown', (event) => {
    // In Safari, `isComposing` is already false when Escape cancels the input of a Chinese word, but `keyCode` is 229.
    if (event.key === 'Escape' && !event.isComposing && event.keyCode !== 229) back()
  })
}
