// The user's way back: the browser's own button or gesture, and the Escape key.
import { cancelTop, isBackBlocked } from './dialogs'
import { goBack } from './navigator'
import { queueLast } from './turns'

/** How often one can go back without touching the screen in between. */
const spare = 10

/**
 * Boxes hear it first; nobody leaves what he has set going before its outcome. What was tapped before opens first,
 * however busy the phone is: one goes back from there, and the form beneath stays.
 */
export function back(refused?: () => void): void {
  const wasHeld = isBackBlocked()
  queueLast(() => (cancelTop() ?? (!wasHeld && !isBackBlocked() && goBack())) || refused?.())
}

export function watchForBack(): void {
  // The button needs an entry of the browser's history to leave, and browsers pass over those that a page
  // lays by itself: only one for each touch counts.
  let place = Number(history.state) || 0
  addEventListener('click', () => place < spare && history.pushState(++place, ''), true)
  addEventListener('popstate', ({ state }) => {
    const steps = place - Number(state)
    place -= steps
    // A refused step uses up nothing: the entry that was left still lies ahead, and counts as before.
    if (steps > 0) back(() => history.go(steps))
  })
  addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.isComposing) back()
  })
}
