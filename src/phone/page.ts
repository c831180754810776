// One running page: its address, what it owns, and whether it is in view.
// Every opened page and every embedded page is an instance of its own.
import { inject, shallowReactive, shallowRef, type InjectionKey, type ShallowRef } from 'vue'
import { bundleBase, pagePath } from './environment'
import { atEndOfTurn, guarded, thisTurn } from './turns'
import type { PhoneEvent } from './types'

/** Ends everything that a page or a widget has started. */
export interface Owner {
  over: boolean
  readonly ends: Set<() => void>
}

export interface PageInstance {
  readonly id: number
  readonly address: string
  readonly path: string
  /** the page that embeds this one */
  readonly host?: PageInstance
  readonly embedded: Set<PageInstance>
  /** what its title bar says, or the tab that it lies in */
  readonly title: ShallowRef<string>
  readonly owner: Owner
  readonly handlers: Record<PhoneEvent | 'appear' | 'disappear' | 'cover', Set<() => void>>
  readonly turnOfBirth: object
  readonly view: {
    /** drawn for the first time */
    mounted: boolean
    /** the tab it lies in is selected */
    selected: boolean
    inView: boolean
  }
  /** the path of the page that it opened last */
  opened: string
  /** "closing" lasts for the rest of the turn in which the page was closed: until then all of its calls still work. */
  life: 'open' | 'closing' | 'closed'
}

export const pageKey: InjectionKey<PageInstance> = Symbol('page')

let count = 0

/** The address may be a bare path with its parameters. */
export function createPage(address: string, host?: PageInstance): PageInstance {
  const page: PageInstance = {
    id: ++count,
    address: address.startsWith('file:') ? address : bundleBase + address,
    path: pagePath(address),
    host,
    embedded: shallowReactive(new Set()),
    title: shallowRef(''),
    owner: { over: false, ends: new Set() },
    handlers: {
      back: new Set(),
      approval: new Set(),
      msg: new Set(),
      appear: new Set(),
      disappear: new Set(),
      cover: new Set(),
    },
    turnOfBirth: thisTurn(),
    view: shallowReactive({ mounted: false, selected: true, inView: false }),
    opened: '',
    life: 'open',
  }
  host?.embedded.add(page)
  return page
}

/** What a page is called by ear: one without a title bar as the tab that is seen in it. */
export function titleOf(page: PageInstance): string {
  const tab = [...page.embedded].find(({ view }) => view.selected)
  return page.title.value || (tab ? titleOf(tab) : '')
}

/** Whether it lies in a tab that nobody sees yet. */
export const isBehindTab = (page?: PageInstance): boolean =>
  !!page && (!page.view.selected || isBehindTab(page.host))

/** Closes an instance and all that it embeds: no message, event or timer reaches it any more. */
export function endPage(page: PageInstance): void {
  if (page.life !== 'open') return
  page.life = 'closing'
  page.host?.embedded.delete(page)
  for (const child of page.embedded) endPage(child)
  end(page.owner)
  atEndOfTurn(() => (page.life = 'closed'))
}

export function end(owner: Owner): void {
  owner.over = true
  for (const stop of owner.ends) guarded(stop)
  owner.ends.clear()
}

export function usePage(): PageInstance {
  const page = inject(pageKey)
  if (!page) throw new Error('There is a phone only inside of a page')
  return page
}
