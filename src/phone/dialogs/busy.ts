// Marks pages as busy. While the visible page, or a page embedded in it, has a mark, the busy indicator is shown and taps
// on pages do nothing.
import { computed } from 'vue'
import { visiblePage } from '../navigator'
import type { PageInstance } from '../page'

/**
 * The kinds of work for which a page is busy, strictest first:
 * - `submitting`: the page ignores all input, because a form must keep showing what was sent.
 * - `uploading`: Back does nothing, but the user can scroll the page.
 * - `loading`: Back closes the page.
 */
const kinds = ['submitting', 'uploading', 'loading'] as const

export interface BusyMark {
  readonly work: (typeof kinds)[number]
  /** the text of the busy indicator */
  readonly text: string
}

const marksOf = (page: PageInstance): BusyMark[] => [
  ...page.busyMarks,
  ...Array.from(page.embedded).flatMap(marksOf),
]

/**
 * The mark that the busy indicator shows, and that decides what the user can do: the strictest one, and the newest of
 * several such marks. It is undefined if the visible page isn't busy.
 */
export const busyMark = computed(() => {
  const marks = visiblePage.value ? marksOf(visiblePage.value) : []
  return kinds.map((work) => marks.findLast((mark) => mark.work === work)).find(Boolean)
})

/** Returns whether Back does nothing on the visible page, because the user has to see the outcome of a request. */
export const isBackBlocked = (): boolean => !!busyMark.value && busyMark.value.work !== 'loading'

/** Returns whether the visible page ignores all input. */
export const isPageLocked = (): boolean => busyMark.value?.work === 'submitting'

/** Marks a page as busy until the returned function is called. */
export function markBusy(page: PageInstance, work: BusyMark['work'], text: string): () => void {
  const mark: BusyMark = { work, text }
  page.busyMarks.add(mark)
  return () => void page.busyMarks.delete(mark)
}
