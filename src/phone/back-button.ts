// The Back button: the browser's own button or gesture, and the Escape key.
import { cancelTop, isBackBlocked } from './dialogs'
import { goBackOnPage } from './navigator'
import { queueLast } from './turns'

/**
 * The maximum number of entries that the client adds to the browser's history. Each tap adds an entry, and each Back
 * uses one up. So after ten Backs in a row, the next one leaves the client.
 */
const maxEntries = 10

/**
 * Handles Back: cancels the topmost dialog, or else goes back on the visible page (`goBackOnPage`). It first waits for
 * the effects of earlier taps: if one of them opens a page, Back closes that page and not the form below it.
 * `whenIgnored` runs if Back is ignored because a dialog needs an answer, a form is being submitted, or a page is
 * moving.
 */
export function back(whenIgnored?: () => void): void {
  const wasBlocked = isBackBlocked()
  queueLast(() => (cancelTop() ?? (!wasBlocked && !isBackBlocked() && goBackOnPage())) || whenIgnored?.())
}

/**
 * Makes the browser's Back button and the Escape key go back in the client, as `back` does. Call it once, when the
 * phone starts.
 */
export function watchForBack(): void {
  // The browser's Back button reaches the client only if the client has added an entry to the browser's history. So add
  // one at each click. Browsers accept one entry for each touch, and skip entries that were added without a touch.
  let entry = Number(history.state) || 0
  addEventListener('click', () => entry < maxEntries && history.pushState(++entry, ''), true)
  addEventListener('popstate', ({ state }) => {
    const steps = entry - Number(state)
    entry -= steps
    // If the client ignores Back, go forward again in the browser's history, so that the Back button still works later.
    if (steps > 0) back(() => history.go(steps))
  })
  addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.isComposing) back()
  })
}
