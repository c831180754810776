// The emulated phone. Exports what pages, widgets and shared services use, and `startPhone`.
import { createApp, type Component } from 'vue'
import './base.css'
import { afterFrame } from './after-frame'
import { watchForBack } from './back-button'
import { installColours } from './colours'
import { deployment, type Servers } from './deployment'
import { elements } from './elements'
import { installPictures, type BundledPicture } from './elements/pictures'
import { environment, pagePath } from './environment'
import { navigatorOf, notifyAll, openFirstPage, openPage, stack } from './navigator'
import { pageConfig, type PageConfig } from './page-config'
import { installPages, type Pages, type Samples } from './pages'
import PhoneShell from './phone.vue'
import type { Release } from './release'
import { onRaise, sim } from './sim'
import { checkStorageVersion, hasSession, whenSessionChanges, type StorageVersion } from './storage'
import { badge } from './window-title'

export { fieldName } from './elements/field'
export { refocus } from './elements/touch'
export { toRem } from './environment'
export { isOn, type Booleanish } from './flag'
export type { PageConfig } from './page-config'
export { useLayer } from './layers'
export { usePhone } from './page-phone'
export type * from './types'

interface Setup {
  /** the pages whose code is loaded already, by path: `{ 'login-mv': SignIn }` */
  first?: Record<string, Component>
  /** functions that load a page's code, by path: `{ 'components/main/search': () => import('./search.vue') }` */
  pages: Pages
  /** loads the code of all pages. It is called while the user signs in. */
  preload?: () => Promise<unknown>
  pageConfig: PageConfig
  /** loads sample parameters and data of all pages, for the page list in the panel. Without it, this list is empty. */
  samples?: Samples
  /** returns the address of a bundled picture: `picture('top-back.png')` */
  picture?: BundledPicture
  /** the addresses of the company's servers, by environment */
  servers?: Readonly<Partial<Record<Release, Servers>>>
  /** the address of the taxi service's web app, which pages may embed */
  taxi?: string
  storageVersion?: StorageVersion
}

/** Starts the client in the element `#phone`. Call it once. For the page that opens, see `openFirstPage`. */
export function startPhone(setup: Setup): void {
  const { first, pages, preload, pageConfig: config, samples, picture, servers, taxi, storageVersion } = setup
  const requested = /[?&]page=(.*)/.exec(location.search)?.[1]
  const address = requested && addressFrom(requested)
  // Request the first page's code now: on a slow phone, the other lines take a while.
  const firstPath = pagePath(address ?? (hasSession() ? config.home : config.signIn))
  if (Object.hasOwn(pages, firstPath)) void pages[firstPath]!().catch(console.error)

  const isStorageCurrent = !storageVersion || checkStorageVersion(storageVersion)
  installPages(pages, first, samples)
  installPictures(picture)
  Object.assign(pageConfig, config)
  Object.assign(deployment, { servers: servers?.[environment.release], taxi })
  onRaise(notifyAll)
  watchForBack()
  // All windows share one session: react if the user signs in or out in another window.
  whenSessionChanges((change) => {
    const top = stack.at(-1)
    const isSignIn = top?.path === pageConfig.signIn
    if (change !== 'back') {
      // The session has ended or belongs to another user, who mustn't see the last user's notifications.
      Object.assign(sim.counters, { msg_approval: 0, msg_apply: 0 })
      badge.value = 0
      // The sign-in page closes all other pages.
      if (!isSignIn) openPage(pageConfig.ended[change], false)
    } else if (isSignIn) {
      // The user has signed in: replace the sign-in page by home.
      openPage(pageConfig.home, false)
      navigatorOf(top).pop()
    }
  })
  preventFocusZoom()
  installColours()
  createApp(PhoneShell).use(elements).mount('#phone')
  openFirstPage(address, hasSession(), isStorageCurrent)
  Object.assign(window, { phone: { sim } })
  // The first page is shown first.
  addEventListener('load', () => afterFrame().then(preload).catch(console.error))
}

/**
 * iPhones zoom in when a field with small text gets the focus, and don't zoom out again. This function prevents that.
 * Users can still zoom with two fingers.
 */
function preventFocusZoom(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport && /iPhone|iPod/.test(navigator.userAgent)) viewport.content += ', maximum-scale=1'
}

/**
 * Returns a page's address from the text after `?page=`. The whole text may be percent-encoded, such as
 * "components%2Fmain%2Fsearch%3Ftype%3Dtravel".
 */
function addressFrom(text: string): string {
  if (text.includes('?')) return text
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
