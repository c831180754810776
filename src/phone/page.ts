// One open page. A page that is open twice has two instances.
import { inject, shallowReactive, shallowRef, type InjectionKey, type ShallowRef } from 'vue'
import type { BusyMark } from './dialogs/busy'
import { bundleBase, pagePath } from './environment'
import { atEndOfTurn, runSafely } from './turns'
import type { PhoneEvent } from './types'

/** A page or widget, which owns timers, listeners, channels and dialogs: they end with it. See `untilEnd`. */
export interface Owner {
  hasEnded: boolean
  readonly cleanups: Set<() => void>
}
export const createOwner = (): Owner => ({ hasEnded: false, cleanups: new Set() })

export interface PageInstance {
  readonly id: number
  /** the full address, such as "file://assets/dist/components/main/search?type=travel" */
  readonly address: string
  /** the address without the bundle's folder and the parameters, such as "components/main/search" */
  readonly path: string
  /** the page that contains this page; undefined for a page on the stack */
  readonly host?: PageInstance
  /** the pages that this page contains, such as those in its tabs */
  readonly embedded: Set<PageInstance>
  /** the page's name for screen readers and for the window's title, or "" if the page hasn't set one */
  readonly title: ShallowRef<string>
  readonly owner: Owner
  /** See `markBusy`. */
  readonly busyMarks: Set<BusyMark>
  readonly handlers: Record<PhoneEvent | 'appear' | 'disappear' | 'closeOnBack', Set<() => void>>
  readonly view: {
    /** true once the page has been rendered for the first time */
    mounted: boolean
    /** whether the page's tab is selected; true for a page without a tab */
    selected: boolean
    inView: boolean
  }
  /** for a page on the stack: the path of the page that it or one of its embedded pages opened last, and by which */
  lastOpened?: { by: PageInstance; path: string }
  /** A closed page is "closing" until the current turn ends, so that it can still open the next page. */
  life: 'open' | 'closing' | 'closed'
}

export const pageKey: InjectionKey<PageInstance> = Symbol('page')

let count = 0

/**
 * Creates a page, but doesn't show it: the caller adds it to the stack, or renders it embedded in `host`. For
 * `address`, see `phone.navigator.push`.
 */
export function createPage(address: string, host?: PageInstance): PageInstance {
  const page: PageInstance = {
    id: ++count,
    address: address.startsWith('file:') ? address : bundleBase + address,
    path: pagePath(address),
    host,
    embedded: shallowReactive(new Set()),
    title: shallowRef(''),
    owner: createOwner(),
    busyMarks: shallowReactive(new Set()),
    handlers: {
      back: new Set(),
      approval: new Set(),
      msg: new Set(),
      appear: new Set(),
      disappear: new Set(),
      closeOnBack: new Set(),
    },
    view: shallowReactive({ mounted: false, selected: true, inView: false }),
    life: 'open',
  }
  host?.embedded.add(page)
  return page
}

/**
 * Returns a page's title, for screen readers and for the window's title. If the page has none, returns the title of the
 * embedded page in its selected tab, or "" if that has none either.
 */
export function titleOf(page: PageInstance): string {
  const tab = [...page.embedded].find(({ view }) => view.selected)
  return page.title.value || (tab ? titleOf(tab) : '')
}

/** Returns whether a page is in a tab that isn't selected, directly or through its host. */
export const isBehindTab = (page?: PageInstance): boolean =>
  !!page && (!page.view.selected || isBehindTab(page.host))

/**
 * Ends the timers, listeners, channels and dialogs of a page and of its embedded pages. Call it when the page is
 * closed. The caller removes the page from the stack.
 */
export function endPage(page: PageInstance): void {
  if (page.life !== 'open') return
  page.life = 'closing'
  page.host?.embedded.delete(page)
  for (const child of page.embedded) endPage(child)
  endOwner(page.owner)
  atEndOfTurn(() => (page.life = 'closed'))
}

/** Ends what a widget owns. For a page, call `endPage`. */
export function endOwner(owner: Owner): void {
  owner.hasEnded = true
  for (const finish of owner.cleanups) runSafely(finish)
}

/**
 * Calls `stop` when `owner` ends, or at once if it has ended already. Returns a function that calls `stop` earlier.
 * `stop` is called only once.
 */
export function untilEnd(owner: Owner, stop: () => void): () => void {
  const finish = () => void (owner.cleanups.delete(finish) && stop())
  owner.cleanups.add(finish)
  if (owner.hasEnded) finish()
  return finish
}

/**
 * Returns the page that contains the current component. In an embedded page this is the embedded page, not its host.
 * Call it in the component's setup. Throws outside of a page.
 */
export function usePage(): PageInstance {
  const page = inject(pageKey)
  if (!page) throw new Error('usePhone works only inside of a page')
  return page
}
