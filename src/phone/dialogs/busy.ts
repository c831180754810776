// Marks pages as busy. A page can have one mark for itself, and one for each of its background jobs. While the visible
// page, or a page embedded in it, has a mark, the busy indicator is shown and taps on pages do nothing.
import { computed, shallowReactive } from 'vue'
import { rootPage, visiblePage } from '../navigator'
import type { PageInstance } from '../page'

interface Mark {
  page: PageInstance
  text: string
  /** true if the page is only loading: the user may go back instead of waiting */
  mayLeave: boolean
  /** true for a background job that may take long: the user can scroll the page meanwhile */
  isBackground: boolean
}
const marks = shallowReactive(new Map<object, Mark>())
const visibleMarks = computed(() =>
  [...marks.values()].filter(({ page }) => rootPage(page) === visiblePage.value),
)

/**
 * The newest mark of the visible page or of a page embedded in it: the busy indicator shows its text. It is undefined
 * if none of these pages is busy.
 */
export const busyMark = computed(() => visibleMarks.value.at(-1))

/** Returns whether the visible page, or a page embedded in it, is marked as busy. */
export const isBusy = (): boolean => visibleMarks.value.length > 0

/**
 * Returns whether Back does nothing on the visible page, because something is being submitted and the user has to see
 * the outcome.
 */
export const isBackBlocked = (): boolean => visibleMarks.value.some(({ mayLeave }) => !mayLeave)

/**
 * Returns whether the visible page ignores all input, because a form is being submitted: the form must keep showing
 * what was sent.
 */
export const isPageLocked = (): boolean =>
  visibleMarks.value.some(({ mayLeave, isBackground }) => !mayLeave && !isBackground)

/** Marks a page as busy until `unmarkBusy(page)` is called. See the native function `progress.progress`. */
export function markBusy(page: PageInstance, text: string, mayLeave = false): void {
  // Loading something must not unblock a page that is submitting a form.
  const couldLeave = marks.get(page)?.mayLeave ?? true
  mark(page, { page, text, mayLeave: mayLeave && couldLeave, isBackground: false })
}

/**
 * Marks a page as busy while a background job is running, until `unmarkBusy(job)` is called. Meanwhile a smaller busy
 * indicator shows `text`, and the user can scroll the page, but not tap or go back. `job` can be any object: it only
 * identifies the job.
 */
export const markWork = (job: object, page: PageInstance, text: string): void =>
  mark(job, { page, text, mayLeave: false, isBackground: true })

function mark(key: object, added: Mark): void {
  if (added.page.life === 'open') marks.set(key, added)
}

/**
 * Removes the mark that `markBusy` or `markWork` has set. `key` is the page or the job. The busy indicator disappears
 * with the last mark.
 */
export const unmarkBusy = (key: object): void => void marks.delete(key)
