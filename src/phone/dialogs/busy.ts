// Who is busy. One mark for each running page: the phone refuses taps while any of them is marked.
import { computed, shallowReactive } from 'vue'
import type { PageInstance } from '../page'

const marks = shallowReactive(new Map<PageInstance, string>())

/** What the busy layer tells; undefined while nobody is busy. */
export const busyText = computed(() => [...marks.values()].at(-1))

export const isBusy = (): boolean => marks.size > 0

export function markBusy(page: PageInstance, text: string): void {
  if (page.life === 'open') marks.set(page, text)
}

export const unmarkBusy = (page: PageInstance): void => void marks.delete(page)
