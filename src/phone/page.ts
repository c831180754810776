// One running page: its address, what it owns, and whether it is in view.
// Every opened page and every embedded page is an instance of its own.
import { inject, onScopeDispose, type InjectionKey } from 'vue'
import { openChannel } from './channel'
import { createDialogs } from './dialogs'
import { bundleBase, environment, pagePath } from './environment'
import { http } from './http'
import { animate, copyText, scrollTo } from './movement'
import { createNative } from './native'
import { navigatorOf } from './navigator'
import { storage } from './storage'
import { atEndOfTurn, guarded, thisTurn, turn } from './turns'
import type { Messages, Phone, PhoneEvent } from './types'

/** Ends everything that a page or a widget has started. */
interface Owner {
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
  readonly phone: Phone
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
    phone: undefined as never,
  }
  Object.assign(page, { phone: createPhone(page) })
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

function end(owner: Owner): void {
  owner.over = true
  for (const stop of owner.ends) guarded(stop)
  owner.ends.clear()
}

function createPhone(page: PageInstance): Phone {
  const made = new Map<unknown, unknown>()
  const phone: Phone = {
    address: page.address,
    embedded: !!page.host,
    environment,
    navigator: navigatorOf(page),
    storage,
    http,
    animate,
    scrollTo,
    clipboard: copyText,
    log: (text) => console.log(text),
    ...createDialogs(page),
    native: createNative(page),
    ...ownedBy(page, page.owner),
    afterTurn: atEndOfTurn,
    alive: () => page.life === 'open',
    opened: () => page.opened,
    own<T>(make: (phone: Phone) => T): T {
      if (!made.has(make)) made.set(make, make(phone))
      return made.get(make) as T
    },
  }
  return phone
}

type Owned = Pick<Phone, 'channel' | 'on' | 'cover' | 'onAppear' | 'onDisappear' | 'after' | 'every' | 'stop'>

/** The calls that start something which has to end with the page or widget that asked for it. */
function ownedBy(page: PageInstance, owner: Owner): Owned {
  const timers = new Map<number, () => void>()

  function handle(event: keyof PageInstance['handlers'], handler: () => void): () => void {
    if (owner.over) return () => {}
    // Wrapped, so that two widgets may hand in the same function.
    const own = () => handler()
    const finish = () => {
      page.handlers[event].delete(own)
      owner.ends.delete(finish)
    }
    page.handlers[event].add(own)
    owner.ends.add(finish)
    return finish
  }

  function time(repeat: boolean, ms: number, handler: () => void): number {
    if (owner.over) return 0
    const tick = () =>
      turn(() => {
        if (!timers.has(id)) return
        if (!repeat) stop(id)
        handler()
      })
    const id = repeat ? window.setInterval(tick, ms) : window.setTimeout(tick, ms)
    const finish = () => {
      if (repeat) clearInterval(id)
      else clearTimeout(id)
      timers.delete(id)
      owner.ends.delete(finish)
    }
    timers.set(id, finish)
    owner.ends.add(finish)
    return id
  }

  function stop(id: number | undefined): void {
    if (id !== undefined) timers.get(id)?.()
  }

  return {
    channel<Name extends keyof Messages & string>(name: Name) {
      const channel = openChannel<Messages[Name]>(name)
      if (owner.over) channel.close()
      else owner.ends.add(channel.close)
      return channel
    },
    on: handle,
    cover: (close) => handle('cover', close),
    onAppear: (handler) => handle('appear', handler),
    onDisappear: (handler) => handle('disappear', handler),
    after: (ms, handler) => time(false, ms, handler),
    every: (ms, handler) => time(true, ms, handler),
    stop,
  }
}

/**
 * The phone as the page sees it in which the caller stands. What a widget starts with it
 * ends with the widget. Call it in the setup of a page or widget.
 */
export function usePhone(): Phone {
  const page = usePage()
  const owner: Owner = { over: page.owner.over, ends: new Set() }
  const finish = () => {
    end(owner)
    page.owner.ends.delete(finish)
  }
  page.owner.ends.add(finish)
  onScopeDispose(finish)
  return { ...page.phone, ...ownedBy(page, owner) }
}

export function usePage(): PageInstance {
  const page = inject(pageKey)
  if (!page) throw new Error('There is a phone only inside of a page')
  return page
}
