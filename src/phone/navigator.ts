// The stack of pages. It changes at once, in the order of the calls; what is seen is worked out
// when the turn and its messages are over.
import { computed, shallowReactive } from 'vue'
import { pagePath } from './environment'
import { createPage, endPage, type PageInstance } from './page'
import { pageConfig } from './page-config'
import { guarded, queueTurn, thisTurn, whenQuiet } from './turns'
import type { Navigator, PhoneEvent } from './types'

/** A page as the shell draws it; one that leaves with a movement is still drawn for a moment. */
interface RenderedPage {
  readonly page: PageInstance
  movement: 'enter' | 'leave' | 'none'
}

export const stack: PageInstance[] = []
export const renderedPages = shallowReactive<RenderedPage[]>([])
/** The page that is seen. */
export const visiblePage = computed(() => renderedPages.findLast((shown) => shown.movement !== 'leave')?.page)

/** How long a page moves in or out, in milliseconds. */
const movingTime = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : 260

let movingUntil = 0
/** While a page moves in or out, taps do nothing. */
export const isMoving = (): boolean => performance.now() < movingUntil

const home = (): PageInstance | undefined =>
  stack.findLast((page) => page.path === pageConfig.home) ?? stack[0]

/** The page on the stack that holds an embedded page. */
export function rootPage(page: PageInstance): PageInstance {
  return page.host ? rootPage(page.host) : page
}

/** The page that the browser's address has asked for, as long as it is open. */
let asked: PageInstance | undefined
/** The address that was asked for and has to wait, for a sign-in or for what is known of the user. */
let waiting = ''

/** Nobody has to ask for these. */
const isEntry = (path: string): boolean => path === pageConfig.signIn || path === pageConfig.home

/** Opens the first page: home for whoever is signed in, with what he asks for above it. */
export function begin(address: string | undefined, isSignedIn: boolean, isKnown: boolean): void {
  const first = address ?? (isSignedIn ? pageConfig.home : pageConfig.signIn)
  if (!isSignedIn || isEntry(pagePath(first))) return openAsked(first)
  if (isKnown) {
    // Home is drawn when it is first seen: until then all time belongs to the page above it.
    stack.push(createPage(pageConfig.home))
    openAsked(first)
  } else {
    waiting = first
    open(pageConfig.home, false)
  }
}

function openAsked(address: string, animated = false): void {
  const page = open(address, animated)
  if (!isEntry(page.path)) asked = page
}

export function open(address: string, animated = true): PageInstance {
  const page = createPage(address)
  const beneath = [...stack]
  stack.push(page)
  if (page.path === pageConfig.signIn) {
    if (asked && asked.life !== 'closed') waiting = asked.address
    // Nobody finds the last user's pages beneath the sign-in page.
    remove(beneath, false)
  }
  const moves = animated && movingTime > 0 && renderedPages.length > 0
  renderedPages.push({ page, movement: moves ? 'enter' : 'none' })
  if (moves) rest(page, 'enter')
  whenQuiet(updateVisibility)
  return page
}

/** Lets the movement of a page end: one that came in rests, one that left is no longer drawn. */
function rest(page: PageInstance, movement: 'enter' | 'leave'): void {
  movingUntil = performance.now() + movingTime
  setTimeout(() => {
    const at = renderedPages.findIndex((shown) => shown.page === page && shown.movement === movement)
    if (at < 0) return
    if (movement === 'leave') renderedPages.splice(at, 1)
    else renderedPages.splice(at, 1, { page, movement: 'none' })
  }, movingTime)
}

function remove(pages: PageInstance[], animated: boolean): void {
  const top = stack.at(-1)
  for (const page of pages) {
    const place = stack.indexOf(page)
    if (place < 0) continue
    stack.splice(place, 1)
    endPage(page)
    const at = renderedPages.findIndex((shown) => shown.page === page)
    if (at < 0) continue
    // Only the page that is seen moves out; what it covered is gone at once.
    if (animated && page === top && movingTime > 0) {
      renderedPages.splice(at, 1, { page, movement: 'leave' })
      rest(page, 'leave')
    } else renderedPages.splice(at, 1)
  }
  whenQuiet(updateVisibility)
}

/** Works out which pages are in view, and tells those for which that has changed. */
function updateVisibility(): void {
  const seen = stack.at(-1)
  if (!seen) {
    open(pageConfig.signIn, false)
    return
  }
  if (!renderedPages.some(({ page }) => page === seen))
    renderedPages.unshift({ page: seen, movement: 'none' })
  const gone: PageInstance[] = []
  const come: PageInstance[] = []
  const look = (page: PageInstance, isSeen: boolean) => {
    const inView = isSeen && page.view.selected && page.view.mounted
    if (inView !== page.view.inView) {
      page.view.inView = inView
      const changed = inView ? come : gone
      changed.push(page)
    }
    for (const child of page.embedded) look(child, inView)
  }
  for (const page of stack) look(page, page === seen)
  for (const page of gone) tell(page, 'disappear')
  for (const page of come) tell(page, 'appear')
}

/** To be called when a page has been drawn or a tab was selected. */
export const scheduleVisibilityUpdate = (): void => whenQuiet(updateVisibility)

function tell(page: PageInstance, event: PhoneEvent | 'appear' | 'disappear'): void {
  queueTurn(() => {
    if (page.life === 'open') for (const handler of Array.from(page.handlers[event])) guarded(handler)
  })
}

/** New approval work or a new message reaches every living page that listens for it. */
export function tellAll(event: 'approval' | 'msg'): void {
  const everyone = (pages: Iterable<PageInstance>) => {
    for (const page of pages) {
      tell(page, event)
      everyone(page.embedded)
    }
  }
  everyone(stack)
}

/**
 * The user goes back: what lies over the top page closes first, the latest before the others. Then the page's
 * own handlers decide, else it closes, unless nothing would be left.
 * False while pages move, when nobody can be asked.
 */
export function goBack(): boolean {
  const top = stack.at(-1)
  if (!top || isMoving()) return false
  const seen: PageInstance[] = []
  const collect = (page: PageInstance) => {
    seen.push(page)
    for (const child of page.embedded) if (child.view.inView) collect(child)
  }
  collect(top)
  const covers = seen.flatMap((page) => Array.from(page.handlers.cover).reverse())
  const listening = seen.filter((page) => page.handlers.back.size)
  if (covers[0]) queueTurn(covers[0])
  else if (listening.length) for (const page of listening) tell(page, 'back')
  else if (top !== home() && top !== stack[0] && top.path !== pageConfig.signIn) remove([top], true)
  return true
}

function forgetOpened(page: PageInstance): void {
  page.opened = ''
  for (const child of page.embedded) forgetOpened(child)
}

/** The navigator as one page sees it. After its end a page moves nothing any more. */
export function navigatorOf(page: PageInstance): Navigator {
  const able = () => page.life !== 'closed'
  const pop: Navigator['pop'] = (options) => {
    if (able()) remove([rootPage(page)], options?.animated !== 'false')
  }
  return {
    push({ address, animated }) {
      if (!able()) return
      // Of the pages that are seen together only one has asked for what opens now.
      forgetOpened(rootPage(page))
      page.opened = open(address, animated !== 'false').path
    },
    pop,
    close: pop,
    finishAll() {
      if (!able()) return
      // Whoever closes everything has finished with what he asked for.
      asked = undefined
      waiting = ''
      const now = thisTurn()
      const base = stack.indexOf(home()!)
      remove(
        stack.filter((other, place) => place > base && other.turnOfBirth !== now),
        false,
      )
    },
    openRequestedPage() {
      const address = waiting
      waiting = ''
      // Who has gone somewhere else meanwhile is left there.
      if (address && able() && rootPage(page) === stack.at(-1)) openAsked(address, true)
    },
  }
}

/** The ways of going back that one of the platforms adds. */
export function wayBackOf(page: PageInstance) {
  const able = () => page.life !== 'closed'
  return {
    popToView(count: number): void {
      if (!able()) return
      const place = stack.indexOf(rootPage(page))
      const base = stack.indexOf(home()!)
      if (place < 0) return
      remove(stack.slice(Math.max(base + 1, place - Number(count)), place + 1), true)
    },
    popMain(): void {
      if (able()) remove(stack.slice(stack.indexOf(home()!) + 1), true)
    },
    clearMiddleViewControllers(): void {
      if (able()) remove(stack.slice(stack.indexOf(home()!) + 1, -1), false)
    },
  }
}
