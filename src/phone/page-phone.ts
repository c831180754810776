// The phone as one page sees it: all that it may ask for, made when it first asks.
import { onScopeDispose } from 'vue'
import { openChannel } from './channel'
import { createDialogs } from './dialogs'
import { environment } from './environment'
import { http } from './http'
import { animate, copyText, scrollTo } from './movement'
import { createNative } from './native'
import { navigatorOf } from './navigator'
import { end, usePage, type Owner, type PageInstance } from './page'
import { fetchPage } from './pages'
import { storage } from './storage'
import { atEndOfTurn, queueTurn } from './turns'
import type { Messages, PagePaths, Phone } from './types'
import { markStalled } from './whole-code'

const phones = new WeakMap<PageInstance, Phone>()

function phoneOf(page: PageInstance): Phone {
  const phone = phones.get(page) ?? createPhone(page)
  phones.set(page, phone)
  return phone
}

function createPhone(page: PageInstance): Phone {
  const made = new Map<unknown, unknown>()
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
    native: createNative(page),
    ...ownedBy(page, page.owner),
    afterTurn: atEndOfTurn,
    alive: () => page.life === 'open',
    async prepare(path) {
      const asked = fetchPage(path).then(
        () => true,
        () => false,
      )
      const isReady = await Promise.race([asked, new Promise((run) => setTimeout(run, 15_000))])
      if (isReady === undefined) markStalled(asked)
      return !!isReady
    },
    lastOpened: () => page.opened as keyof PagePaths,
    perPage<T>(make: (phone: Phone) => T): T {
      if (!made.has(make)) made.set(make, make(phone))
      return made.get(make) as T
    },
  }
  return phone
}

type Owned = Pick<
  Phone,
  'channel' | 'on' | 'closeOnBack' | 'onAppear' | 'onDisappear' | 'after' | 'every' | 'stop'
>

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
      queueTurn(() => {
        if (!timers.has(id)) return
        if (!repeat) stop(id)
        handler()
      })
    // A phone that sleeps lets no timer run: who wakes it sees at once what has changed.
    const wake = () => document.hidden || tick()
    const id = repeat ? window.setInterval(tick, ms) : window.setTimeout(tick, ms)
    const finish = () => {
      if (repeat) clearInterval(id)
      else clearTimeout(id)
      document.removeEventListener('visibilitychange', wake)
      timers.delete(id)
      owner.ends.delete(finish)
    }
    if (repeat) document.addEventListener('visibilitychange', wake)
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
    closeOnBack: (close) => handle('cover', close),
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
  return { ...phoneOf(page), ...ownedBy(page, owner) }
}
