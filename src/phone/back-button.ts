// The Back button: the browser's own button or gesture, and the Escape key.
import { cancelTop, isBackBlocked, openDialogs } from './dialogs'
import { forgetClosed, goBackOnPage } from './navigator'
import { queueLast } from './turns'

/** The client adds at most this many entries to the browser's history, so that Back can still leave the client. */
const maxEntries = 10

/**
 * Handles Back: cancels the topmost dialog, or else goes back on the visible page (`goBackOnPage`). Earlier taps take
 * effect first: if the last tap opens a new page, Back doesn't close the page below the new one.
 *
 * `whenIgnored` runs if Back can't be handled now, because a dialog needs an answer, something is being submitted, or a
 * page is moving.
 */
export function back(whenIgnored?: () => void): void {
  const pressedAt = performance.now()
  // While a dialog is open, Back only closes the dialog, even if an earlier Back has already done so.
  const wasBlocked = openDialogs.length > 0 || isBackBlocked()
  queueLast(
    () => (cancelTop() ?? (!wasBlocked && !isBackBlocked() && goBackOnPage(pressedAt))) || whenIgnored?.(),
  )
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
