// The page stack. Each call changes it at once. Which pages are visible is updated later, when the turn (see
// `turns.ts`) and its messages are over.
import { computed, shallowReactive } from 'vue'
import { pagePath } from './environment'
import { createPage, endPage, type PageInstance } from './page'
import { pageConfig } from './page-config'
import { guarded, queueTurn, thisTurn, whenQuiet } from './turns'
import type { Navigator, PhoneEvent } from './types'

/** A page as `phone.vue` renders it. A page that moves out is rendered until it has left the screen. */
interface RenderedPage {
  readonly page: PageInstance
  movement: 'enter' | 'leave' | 'none'
}

/** All open pages, the top one last. */
export const stack: PageInstance[] = []
/** The pages that `phone.vue` renders, the top one last. An open page is added when the user first sees it. */
export const renderedPages = shallowReactive<RenderedPage[]>([])
/** The page that the user sees. */
export const visiblePage = computed(() => renderedPages.findLast((shown) => shown.movement !== 'leave')?.page)

/** How long a page moves in or out, in milliseconds. */
const movingTime = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : 260

let movingUntil = 0
/** Returns whether a page is moving in or out. Taps do nothing then. */
export const isMoving = (): boolean => performance.now() < movingUntil

/** Returns the home page, or the bottom page if home isn't open. */
const home = (): PageInstance | undefined =>
  stack.findLast((page) => page.path === pageConfig.home) ?? stack[0]

/** Returns the page on the stack that contains an embedded page. For a page on the stack, returns the page itself. */
export function rootPage(page: PageInstance): PageInstance {
  return page.host ? rootPage(page.host) : page
}

/** the page that the browser's address requested */
let requestedPage: PageInstance | undefined
/** a requested address that can't be opened before the user has signed in, or before the user's data is stored */
let waitingAddress = ''

/**
 * Returns whether a page is home or the sign-in page. These open by themselves, so a request for them needn't be
 * remembered.
 */
const isEntry = (path: string): boolean => path === pageConfig.signIn || path === pageConfig.home

/**
 * Opens the first page: the one at `address`, or else home or the sign-in page. If the user is signed in, home is below
 * it. Without stored data of the user, only home opens: it loads the data and then calls `openRequestedPage`.
 */
export function begin(address: string | undefined, isSignedIn: boolean, hasUserData: boolean): void {
  const first = address ?? (isSignedIn ? pageConfig.home : pageConfig.signIn)
  if (!isSignedIn || isEntry(pagePath(first))) return openRequested(first)
  if (hasUserData) {
    // Home is first rendered when the user goes back to it, so that it doesn't slow down the page on top.
    stack.push(createPage(pageConfig.home))
    openRequested(first)
  } else {
    waitingAddress = first
    open(pageConfig.home, false)
  }
}

function openRequested(address: string, animated = false): void {
  const page = open(address, animated)
  if (!isEntry(page.path)) requestedPage = page
}

/** Opens a page on top of the stack. If it is the sign-in page, all other pages are closed. */
export function open(address: string, animated = true): PageInstance {
  const page = createPage(address)
  const pagesBelow = [...stack]
  stack.push(page)
  if (page.path === pageConfig.signIn) {
    if (requestedPage && requestedPage.life !== 'closed') waitingAddress = requestedPage.address
    // The next user must not find the last user's pages.
    remove(pagesBelow, false)
  }
  const isAnimated = animated && movingTime > 0 && renderedPages.length > 0
  renderedPages.push({ page, movement: isAnimated ? 'enter' : 'none' })
  if (isAnimated) endMovement(page, 'enter')
  whenQuiet(updateVisibility)
  return page
}

/** Waits until a page has moved in or out. A page that moved out is then no longer rendered. */
function endMovement(page: PageInstance, movement: 'enter' | 'leave'): void {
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
    const index = stack.indexOf(page)
    if (index < 0) continue
    stack.splice(index, 1)
    endPage(page)
    const at = renderedPages.findIndex((shown) => shown.page === page)
    if (at < 0) continue
    // Only the visible page moves out; the pages below it disappear at once.
    if (animated && page === top && movingTime > 0) {
      renderedPages.splice(at, 1, { page, movement: 'leave' })
      endMovement(page, 'leave')
    } else renderedPages.splice(at, 1)
  }
  whenQuiet(updateVisibility)
}

/** Updates which pages are in view, and notifies those for which that has changed. */
function updateVisibility(): void {
  const top = stack.at(-1)
  if (!top) {
    open(pageConfig.signIn, false)
    return
  }
  if (!renderedPages.some(({ page }) => page === top)) renderedPages.unshift({ page: top, movement: 'none' })
  const hidden: PageInstance[] = []
  const shown: PageInstance[] = []
  const update = (page: PageInstance, isHostInView: boolean) => {
    const inView = isHostInView && page.view.selected && page.view.mounted
    if (inView !== page.view.inView) {
      page.view.inView = inView
      const changed = inView ? shown : hidden
      changed.push(page)
    }
    for (const child of page.embedded) update(child, inView)
  }
  for (const page of stack) update(page, page === top)
  for (const page of hidden) notify(page, 'disappear')
  for (const page of shown) notify(page, 'appear')
}

/**
 * Call it after a page has been rendered or a tab was selected: pages are then notified if they appear or disappear.
 */
export const scheduleVisibilityUpdate = (): void => whenQuiet(updateVisibility)

function notify(page: PageInstance, event: PhoneEvent | 'appear' | 'disappear'): void {
  queueTurn(() => {
    if (page.life === 'open') for (const handler of Array.from(page.handlers[event])) guarded(handler)
  })
}

/** Notifies all open pages of new approval work or a new message. */
export function notifyAll(event: 'approval' | 'msg'): void {
  const notifyEach = (pages: Iterable<PageInstance>) => {
    for (const page of pages) {
      notify(page, event)
      notifyEach(page.embedded)
    }
  }
  notifyEach(stack)
}

/**
 * Handles Back on the visible page. If a sheet is open over the page (`closeOnBack`), the last one closes. Otherwise
 * the page's 'back' handlers run. A page without such handlers closes, unless it is home, the sign-in page or the
 * bottom page. Returns false if Back was ignored because a page is moving.
 */
export function goBack(): boolean {
  const top = stack.at(-1)
  if (!top || isMoving()) return false
  const visible: PageInstance[] = []
  const collect = (page: PageInstance) => {
    visible.push(page)
    for (const child of page.embedded) if (child.view.inView) collect(child)
  }
  collect(top)
  const closing = visible.flatMap((page) => Array.from(page.handlers.closeOnBack).reverse())
  const listening = visible.filter((page) => page.handlers.back.size)
  if (closing[0]) queueTurn(closing[0])
  else if (listening.length) for (const page of listening) notify(page, 'back')
  else if (top !== home() && top !== stack[0] && top.path !== pageConfig.signIn) remove([top], true)
  return true
}

function forgetOpened(page: PageInstance): void {
  page.lastOpened = ''
  for (const child of page.embedded) forgetOpened(child)
}

/** Creates a page's navigator. Its functions do nothing after the page has been closed. */
export function navigatorOf(page: PageInstance): Navigator {
  const canNavigate = () => page.life !== 'closed'
  const pop: Navigator['pop'] = (options) => {
    if (canNavigate()) remove([rootPage(page)], options?.animated !== 'false')
  }
  return {
    push({ address, animated }) {
      if (!canNavigate()) return
      // A page and its embedded pages are visible together. Only the one that has opened the new page has its path in
      // `lastOpened`.
      forgetOpened(rootPage(page))
      page.lastOpened = open(address, animated !== 'false').path
    },
    pop,
    close: pop,
    finishAll() {
      if (!canNavigate()) return
      // That includes the page that the browser's address requested: it doesn't open again after the next sign-in.
      requestedPage = undefined
      waitingAddress = ''
      const now = thisTurn()
      const base = stack.indexOf(home()!)
      remove(
        stack.filter((other, index) => index > base && other.createdInTurn !== now),
        false,
      )
    },
    openRequestedPage() {
      const address = waitingAddress
      waitingAddress = ''
      // If the user has opened another page since, it stays on top.
      if (address && canNavigate() && rootPage(page) === stack.at(-1)) openRequested(address, true)
    },
  }
}

/** Creates a page's native module `pop`, which closes several pages at once. The app has it only on iOS. */
export function popModuleOf(page: PageInstance) {
  const canNavigate = () => page.life !== 'closed'
  return {
    popToView(count: number): void {
      if (!canNavigate()) return
      const index = stack.indexOf(rootPage(page))
      const base = stack.indexOf(home()!)
      if (index < 0) return
      remove(stack.slice(Math.max(base + 1, index - Number(count)), index + 1), true)
    },
    popMain(): void {
      if (canNavigate()) remove(stack.slice(stack.indexOf(home()!) + 1), true)
    },
    clearMiddleViewControllers(): void {
      if (canNavigate()) remove(stack.slice(stack.indexOf(home()!) + 1, -1), false)
    },
  }
}
