// The user's way back: the browser's own button or gesture, and the Escape key.
import { cancelTop, isHeld } from './dialogs'
import { goBack } from './navigator'

/** How often one can go back without touching the screen in between. */
const spare = 10

/** Boxes hear it first; nobody leaves what he has set going before its outcome. False where it was refused. */
export const back = (): boolean => cancelTop() ?? (!isHeld() && goBack())

export function watchForBack(): void {
  // The button needs an entry of the browser's history to leave, and browsers pass over those that a page
  // lays by itself: only one for each touch counts.
  let place = Number(history.state) || 0
  addEventListener('click', () => place < spare && history.pushState(++place, ''), true)
  addEventListener('popstate', ({ state }) => {
    const now = Number(state)
    // A refused step uses up nothing: the entry that was left still lies ahead, and counts as before.
    if (now < place && !back()) history.go(place - now)
    else place = now
  })
  addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.isComposing) back()
  })
}
