// Who is busy. One mark for each running page: the phone refuses taps while any of them is marked.
import { computed, shallowReactive } from 'vue'
import type { PageInstance } from '../page'

interface Mark {
  text: string
  /** the page only waits for something to show: who doesn't want to wait for it goes back */
  mayLeave: boolean
}
const marks = shallowReactive(new Map<PageInstance, Mark>())

/** What the busy layer tells; undefined while nobody is busy. */
export const busyText = computed(() => [...marks.values()].at(-1)?.text)

export const isBusy = (): boolean => marks.size > 0

/** Something is on its way whose outcome the user has to hear. */
export const isHeld = (): boolean => [...marks.values()].some(({ mayLeave }) => !mayLeave)

export function markBusy(page: PageInstance, text: string, mayLeave = false): void {
  if (page.life !== 'open') return
  // What is loaded meanwhile doesn't free a page that is held.
  const isFree = marks.get(page)?.mayLeave ?? true
  marks.set(page, { text, mayLeave: mayLeave && isFree })
}

export const unmarkBusy = (page: PageInstance): void => void marks.delete(page)
