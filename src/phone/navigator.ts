// The page stack. The functions below change the stack at once, but pages are notified in a later turn (see `turns.ts`)
// that they appear or disappear.
import { computed, shallowReactive } from 'vue'
import { afterFrame } from './after-frame'
import { pagePath } from './environment'
import type { Native } from './native'
import { createPage, endPage, type PageInstance } from './page'
import { setup } from './setup'
import { signedInUser } from './storage'
import { queueTurn, runSafely, whenQuiet } from './turns'
import type { Navigator, PhoneEvent } from './types'

interface RenderedPage {
  readonly page: PageInstance
  /** "enter" while the page slides in, "leave" while it slides out */
  movement: 'enter' | 'leave' | 'none'
}

/** The page stack: all open pages except embedded ones, the top page last. */
export const stack: PageInstance[] = []
/** The pages that `phone.vue` renders, the top one last. An open page is added when the user first sees it. */
export const renderedPages = shallowReactive<RenderedPage[]>([])
/** The page that the user sees: the top page that isn't moving out. */
export const visiblePage = computed(() => renderedPages.findLast((shown) => shown.movement !== 'leave')?.page)

/** How long it takes a page to move in or out, in milliseconds. */
const movingTime = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : 260

/** when the last movement ends; Infinity until the browser has painted its first frame */
let movingUntil = 0
/** Returns whether a page is moving in or out. Taps on pages and Back do nothing then. */
export const isMoving = (): boolean => performance.now() < movingUntil

/** Returns the home page, or the bottom page if home isn't open. */
const home = (): PageInstance | undefined => stack.findLast((page) => page.path === setup.home) ?? stack[0]

/** Returns the page on the stack that contains `page`, or `page` itself if it is on the stack. */
export function rootPage(page: PageInstance): PageInstance {
  return page.host ? rootPage(page.host) : page
}

interface RequestedPage {
  address: string
  /** the user who has opened the page (see `signedInUser`), or undefined if nobody was signed in */
  user?: string
  /** undefined while the page isn't open: home opens it once the user has signed in and home has loaded their data */
  page?: PageInstance
}
/** the page from the browser's address (`?page=…`), until the user closes it */
let requested: RequestedPage | undefined

/**
 * Opens the first page when the client starts: the page at `address`, even if nobody is signed in. `address` comes from
 * the browser's address (`?page=…`). Without an `address`, opens home, or the sign-in page if nobody is signed in.
 *
 * For a signed-in user, home is below the page at `address`. If `hasHomeData` is false, the phone hasn't stored the data
 * that home loads for all pages: home then opens first, loads the data, and opens the page at `address`.
 */
export function openFirstPage(address: string | undefined, isSignedIn: boolean, hasHomeData: boolean): void {
  const first = address ?? (isSignedIn ? setup.home : setup.signIn)
  if ([setup.home, setup.signIn].includes(pagePath(first))) {
    forgetRequested()
    return void openPage(first, false)
  }
  requested = { address: first, user: signedInUser() }
  if (isSignedIn && !hasHomeData) return void openPage(setup.home, false)
  // Only add home to the stack. It is rendered when the user goes back to it: rendering it now would delay the page on
  // top.
  if (isSignedIn) stack.push(createPage(setup.home))
  requested.page = openPage(first, false)
}

/** Removes the page from the browser's address, so that a reload doesn't open the page again. */
function forgetRequested(): void {
  requested = undefined
  history.replaceState(history.state, '', location.pathname)
}

/**
 * Removes a closed page from the browser's address. Call it when the user has gone back or forward in the browser's
 * history: its other entries still have the address of the time when they were added.
 */
export function forgetClosed(): void {
  if (!requested && location.search) forgetRequested()
}

/** Opens a page and returns it. See `phone.navigator.push`, which pages call instead. */
export function openPage(address: string, animated = true): PageInstance {
  const page = createPage(address)
  const pagesBelow = [...stack]
  stack.push(page)
  if (page.path === setup.signIn) {
    // Home opens the requested page again after the sign-in.
    if (requested) requested.page = undefined
    // Close the last user's pages: another user may sign in now.
    closePages(pagesBelow, false)
  }
  const isAnimated = animated && movingTime > 0 && renderedPages.length > 0
  renderedPages.push({ page, movement: isAnimated ? 'enter' : 'none' })
  if (isAnimated) finishMovementLater(page, 'enter')
  whenQuiet(updateVisibility)
  return page
}

/** Call it when a page starts to move in or out. Updates `renderedPages` when the movement is over. */
function finishMovementLater(page: PageInstance, movement: 'enter' | 'leave'): void {
  const end = performance.now() + movingTime
  movingUntil = Infinity
  void afterFrame().then(() => (movingUntil = end))
  setTimeout(() => {
    const at = renderedPages.findIndex((shown) => shown.page === page && shown.movement === movement)
    if (at < 0) return
    if (movement === 'leave') renderedPages.splice(at, 1)
    else renderedPages.splice(at, 1, { page, movement: 'none' })
  }, movingTime)
}

function closePages(pages: PageInstance[], animated: boolean): void {
  const top = stack.at(-1)
  for (const page of pages) {
    const index = stack.indexOf(page)
    if (index < 0) continue
    stack.splice(index, 1)
    endPage(page)
    if (page === requested?.page) forgetRequested()
    const at = renderedPages.findIndex((shown) => shown.page === page)
    if (at < 0) continue
    // Only the top page moves out. Pages below it disappear at once.
    if (animated && page === top && movingTime > 0) {
      renderedPages.splice(at, 1, { page, movement: 'leave' })
      finishMovementLater(page, 'leave')
    } else renderedPages.splice(at, 1)
  }
  whenQuiet(updateVisibility)
}

/**
 * Renders the top page if it isn't rendered yet, and notifies the pages that have appeared or disappeared since the
 * last call. If no page is open, opens the sign-in page.
 */
function updateVisibility(): void {
  const top = stack.at(-1)
  if (!top) {
    openPage(setup.signIn, false)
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

/** Notifies the pages that appear or disappear. Call it after a page has been rendered or a tab has been selected. */
export const scheduleVisibilityUpdate = (): void => whenQuiet(updateVisibility)

function notify(page: PageInstance, event: PhoneEvent | 'appear' | 'disappear'): void {
  queueTurn(() => {
    if (page.life === 'open') for (const handler of Array.from(page.handlers[event])) runSafely(handler)
  })
}

/** Runs the handlers of `phone.on` for an event, in all open pages, including embedded and hidden ones. */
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
 * Handles Back on the visible page. Call `back` in `back-button.ts` instead, which also handles dialogs and busy pages.
 * `goBackOnPage` does one of these:
 * - If sheets are open over the page (see `phone.closeOnBack`), closes the one that was opened last.
 * - If the page has 'back' handlers (see `phone.on`), runs them.
 * - Otherwise closes the page, unless it is home, the sign-in page or the bottom page.
 */
export function goBackOnPage(): void {
  const top = stack.at(-1)
  if (!top) return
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
  else if (top !== home() && top !== stack[0] && top.path !== setup.signIn) closePages([top], true)
}

/** Creates `phone.navigator` for a page. */
export function navigatorOf(page: PageInstance): Navigator {
  const canNavigate = () => page.life !== 'closed'
  const pop: Navigator['pop'] = (options) => {
    if (canNavigate()) closePages([rootPage(page)], options?.animated !== 'false')
  }
  return {
    push({ address, animated }) {
      if (!canNavigate()) return
      rootPage(page).lastOpened = { by: page, path: openPage(address, animated !== 'false').path }
    },
    pop,
    close: pop,
    finishAll() {
      if (!canNavigate()) return
      // The calling page may be closed already, and then isn't on the stack.
      const index = stack.indexOf(rootPage(page))
      closePages(stack.slice(stack.indexOf(home()!) + 1, index < 0 ? undefined : index + 1), false)
    },
    forgetAddress() {
      if (rootPage(page) === requested?.page) forgetRequested()
    },
    openRequestedPage() {
      if (!canNavigate() || !requested || requested.page) return
      const { address, user = signedInUser() } = requested
      // Don't cover a page that the user has opened while the data was loading.
      if (user === signedInUser() && rootPage(page) === stack.at(-1))
        requested = { address, user, page: openPage(address) }
      else forgetRequested()
    },
  }
}

/** Creates a page's native module `pop`. */
export function popModuleOf(page: PageInstance): Native['pop'] {
  const canNavigate = () => page.life !== 'closed'
  return {
    popToView(count) {
      if (!canNavigate()) return
      const index = stack.indexOf(rootPage(page))
      const base = stack.indexOf(home()!)
      if (index < 0) return
      closePages(stack.slice(Math.max(base + 1, index - Number(count)), index + 1), true)
    },
    popMain() {
      if (canNavigate()) closePages(stack.slice(stack.indexOf(home()!) + 1), true)
    },
    clearMiddleViewControllers() {
      if (canNavigate()) closePages(stack.slice(stack.indexOf(home()!) + 1, -1), false)
    },
  }
}
