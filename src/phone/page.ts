// One open page: its address, its listeners and timers, and whether it is in view.
// Every page on the stack and every embedded page is an instance of its own.
import { inject, shallowReactive, shallowRef, type InjectionKey, type ShallowRef } from 'vue'
import { bundleBase, pagePath } from './environment'
import { atEndOfTurn, guarded, thisTurn } from './turns'
import type { PhoneEvent } from './types'

/** A page or widget, with the functions that end everything it has started. */
export interface Owner {
  hasEnded: boolean
  readonly cleanups: Set<() => void>
}

export interface PageInstance {
  readonly id: number
  readonly address: string
  readonly path: string
  /** the page that embeds this one */
  readonly host?: PageInstance
  readonly embedded: Set<PageInstance>
  /** the text of its title bar, or of its tab */
  readonly title: ShallowRef<string>
  readonly owner: Owner
  readonly handlers: Record<PhoneEvent | 'appear' | 'disappear' | 'closeOnBack', Set<() => void>>
  readonly createdInTurn: object
  readonly view: {
    /** it has been rendered for the first time */
    mounted: boolean
    /** its tab is selected; true for a page without a tab */
    selected: boolean
    /** the user sees it */
    inView: boolean
  }
  /** the path of the page that it opened last, or "" */
  lastOpened: string
  /** "closing" lasts until the end of the turn in which the page was closed: it can still open other pages then */
  life: 'open' | 'closing' | 'closed'
}

export const pageKey: InjectionKey<PageInstance> = Symbol('page')

let count = 0

/**
 * Creates a page for the caller to show: on the stack, or embedded in `host`. The address may be a bare path with its
 * parameters.
 */
export function createPage(address: string, host?: PageInstance): PageInstance {
  const page: PageInstance = {
    id: ++count,
    address: address.startsWith('file:') ? address : bundleBase + address,
    path: pagePath(address),
    host,
    embedded: shallowReactive(new Set()),
    title: shallowRef(''),
    owner: { hasEnded: false, cleanups: new Set() },
    handlers: {
      back: new Set(),
      approval: new Set(),
      msg: new Set(),
      appear: new Set(),
      disappear: new Set(),
      closeOnBack: new Set(),
    },
    createdInTurn: thisTurn(),
    view: shallowReactive({ mounted: false, selected: true, inView: false }),
    lastOpened: '',
    life: 'open',
  }
  host?.embedded.add(page)
  return page
}

/**
 * Returns a page's name for screen readers and the window's title: its own title, or else that of its selected tab, or
 * else "".
 */
export function titleOf(page: PageInstance): string {
  const tab = [...page.embedded].find(({ view }) => view.selected)
  return page.title.value || (tab ? titleOf(tab) : '')
}

/** Returns whether a page is in a tab that isn't selected. */
export const isBehindTab = (page?: PageInstance): boolean =>
  !!page && (!page.view.selected || isBehindTab(page.host))

/** Ends a page and its embedded pages when it is closed: they get no more messages, events or timers. */
export function endPage(page: PageInstance): void {
  if (page.life !== 'open') return
  page.life = 'closing'
  page.host?.embedded.delete(page)
  for (const child of page.embedded) endPage(child)
  endOwner(page.owner)
  atEndOfTurn(() => (page.life = 'closed'))
}

/** Ends everything that a page or widget has started: its timers, listeners, channels and dialogs. */
export function endOwner(owner: Owner): void {
  owner.hasEnded = true
  for (const stop of owner.cleanups) guarded(stop)
  owner.cleanups.clear()
}

/** Returns the page that contains the current component. Throws outside of a page. */
export function usePage(): PageInstance {
  const page = inject(pageKey)
  if (!page) throw new Error('usePhone works only inside of a page')
  return page
}
