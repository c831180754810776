// One running page: its address, what it owns, and whether it is in view.
// Every opened page and every embedded page is an instance of its own.
import { inject, type InjectionKey } from 'vue'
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
    embedded: new Set(),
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
    view: { mounted: false, selected: true, inView: false },
    opened: '',
    life: 'open',
  }
  host?.embedded.add(page)
  return page
}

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
