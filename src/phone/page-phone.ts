// Creates the object that `usePhone` returns.
import { onScopeDispose } from 'vue'
import { openChannel } from './channel'
import { createDialogs } from './dialogs'
import { markBusy } from './dialogs/busy'
import { environment } from './environment'
import { http } from './http'
import { animate, copyText, scrollTo } from './movement'
import { createNative } from './native'
import { navigatorOf, rootPage } from './navigator'
import { createOwner, endOwner, untilEnd, usePage, type Owner, type PageInstance } from './page'
import { storage } from './storage'
import { atEndOfTurn, queueTurn } from './turns'
import type { Messages, PagePaths, Phone } from './types'

const phones = new WeakMap<PageInstance, Phone>()

function phoneOf(page: PageInstance): Phone {
  const phone = phones.get(page) ?? createPhone(page)
  phones.set(page, phone)
  return phone
}

function createPhone(page: PageInstance): Phone {
  const values = new Map<unknown, unknown>()
  const phone: Phone = {
    address: page.address,
    embedded: !!page.host,
    setTitle: (title) => (page.title.value = title),
    environment,
    navigator: navigatorOf(page),
    storage,
    http,
    animate,
    scrollTo,
    clipboard: copyText,
    log: (text) => console.log(text),
    ...createDialogs(page),
    markBusy: (work, text) => markBusy(page, work, text),
    native: createNative(page),
    ...ownedBy(page, page.owner),
    afterTurn: atEndOfTurn,
    alive: () => page.life === 'open',
    lastOpened() {
      const { lastOpened } = rootPage(page)
      return lastOpened?.by === page ? (lastOpened.path as keyof PagePaths) : ''
    },
    perPage<T>(make: (phone: Phone) => T): T {
      if (!values.has(make)) values.set(make, make(phone))
      return values.get(make) as T
    },
  }
  return phone
}

type Owned = Pick<
  Phone,
  'channel' | 'on' | 'closeOnBack' | 'onAppear' | 'onDisappear' | 'after' | 'every' | 'stop'
>

function ownedBy(page: PageInstance, owner: Owner): Owned {
  const timers = new Map<number, () => void>()

  function handle(event: keyof PageInstance['handlers'], handler: () => void): () => void {
    // Two widgets can register the same function. Wrap it, so that the set has one entry for each widget.
    const wrapped = () => handler()
    page.handlers[event].add(wrapped)
    return untilEnd(owner, () => page.handlers[event].delete(wrapped))
  }

  function time(repeat: boolean, ms: number, handler: () => void): number {
    const tick = () =>
      queueTurn(() => {
        if (!timers.has(id)) return
        if (!repeat) stop(id)
        handler()
      })
    // Timers don't run while the phone sleeps. So a repeated timer also runs its handler when the client becomes
    // visible again.
    const wake = () => document.hidden || tick()
    const id = repeat ? window.setInterval(tick, ms) : window.setTimeout(tick, ms)
    if (repeat) document.addEventListener('visibilitychange', wake)
    const finish = untilEnd(owner, () => {
      clearTimeout(id) // also ends intervals
      document.removeEventListener('visibilitychange', wake)
      timers.delete(id)
    })
    timers.set(id, finish)
    return id
  }

  function stop(id: number | undefined): void {
    if (id !== undefined) timers.get(id)?.()
  }

  return {
    channel<Name extends keyof Messages & string>(name: Name) {
      const channel = openChannel<Messages[Name]>(name)
      return { ...channel, close: untilEnd(owner, channel.close) }
    },
    on: handle,
    closeOnBack: (close) => handle('closeOnBack', close),
    onAppear: (handler) => handle('appear', handler),
    onDisappear: (handler) => handle('disappear', handler),
    after: (ms, handler) => time(false, ms, handler),
    every: (ms, handler) => time(true, ms, handler),
    stop,
  }
}

/**
 * Returns the object with which pages and widgets open pages, show dialogs, store texts, send requests and call native
 * functions. Call it in their setup; elsewhere it throws. Timers, listeners and channels that a page or widget starts
 * end with that page or widget.
 */
export function usePhone(): Phone {
  const page = usePage()
  const owner = createOwner()
  onScopeDispose(untilEnd(page.owner, () => endOwner(owner)))
  return { ...phoneOf(page), ...ownedBy(page, owner) }
}
