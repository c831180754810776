// Who is busy. Each running page has one mark, and whatever else it has under way one of its own. The phone refuses
// taps while the page that is seen, or one that it embeds, is marked.
import { computed, shallowReactive } from 'vue'
import { rootPage, visiblePage } from '../navigator'
import type { PageInstance } from '../page'

interface Mark {
  page: PageInstance
  text: string
  /** the page only waits for something to show: who doesn't want to wait for it goes back */
  mayLeave: boolean
  /** it takes its time: the page can be looked through meanwhile */
  isAside: boolean
}
const marks = shallowReactive(new Map<object, Mark>())
const seen = computed(() => [...marks.values()].filter(({ page }) => rootPage(page) === visiblePage.value))

/** What the busy layer tells; undefined while nobody is busy. */
export const busyMark = computed(() => seen.value.at(-1))

export const isBusy = (): boolean => seen.value.length > 0

/** Something is on its way whose outcome the user has to hear. */
export const isBackBlocked = (): boolean => seen.value.some(({ mayLeave }) => !mayLeave)

/** The page stands as it was sent, whatever is typed. */
export const isPageLocked = (): boolean => seen.value.some(({ mayLeave, isAside }) => !mayLeave && !isAside)

export function markBusy(page: PageInstance, text: string, mayLeave = false): void {
  // What is loaded meanwhile doesn't free a page that is held.
  const isFree = marks.get(page)?.mayLeave ?? true
  mark(page, { page, text, mayLeave: mayLeave && isFree, isAside: false })
}

/** For work that goes on beside what the page itself waits for; `work` is what takes the mark off again. */
export const markWork = (work: object, page: PageInstance, text: string): void =>
  mark(work, { page, text, mayLeave: false, isAside: true })

function mark(by: object, given: Mark): void {
  if (given.page.life === 'open') marks.set(by, given)
}

export const unmarkBusy = (by: object): void => void marks.delete(by)
