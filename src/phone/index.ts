// The emulated phone: what pages, widgets and shared services use of it, and how it is started.
import { createApp, type Component } from 'vue'
import './base.css'
import { watchForBack } from './back-button'
import { installColours } from './colours'
import { deployment, type Servers } from './deployment'
import { elements } from './elements'
import { installPictures, type PackagedPicture } from './elements/pictures'
import { environment } from './environment'
import { afterFrame, onLoadError, prefetch } from './load-order'
import { begin, navigatorOf, notifyAll, open, stack } from './navigator'
import { offerReload } from './newer-release'
import { pageConfig, type PageConfig } from './page-config'
import { installPages, pagePaths, prefetchPage, type Pages, type Samples } from './pages'
import PhoneShell from './phone.vue'
import type { Release } from './release'
import { onRaise, sim } from './sim'
import { checkStorageVersion, hasSession, whenSessionChanges, type StorageVersion } from './storage'

export { fieldName } from './elements/field'
export { toRem } from './environment'
export { isOn, type Booleanish } from './flag'
export type { PageConfig } from './page-config'
export { useLayer } from './layers'
export { usePhone } from './page-phone'
export type * from './types'

interface Setup {
  /** the component of the first page, by its path: it is bundled with the phone's own code */
  first?: Record<string, Component>
  /** loads the code of each page, by its path */
  pages: Pages
  /** the paths of pages that users are likely to open first: their code is prefetched before all other */
  next?: readonly string[]
  pageConfig: PageConfig
  /** loads sample parameters and data of all pages, for the page list in the panel */
  samples?: Samples
  /** returns the address of a bundled picture, by its file name */
  picture?: PackagedPicture
  /** the company's servers, by release */
  servers?: Readonly<Partial<Record<Release, Servers>>>
  /** the address of the taxi service, if it is configured */
  taxi?: string
  /** the version of the records that pages store; without it, records of other releases are never deleted */
  storageVersion?: StorageVersion
}

/**
 * Starts the client. It opens the page that the browser's address requests (`?page=`), or else home or the sign-in
 * page.
 */
export function startPhone(setup: Setup): void {
  const {
    first,
    pages,
    next = [],
    pageConfig: config,
    samples,
    picture,
    servers,
    taxi,
    storageVersion,
  } = setup
  const isStorageCurrent = !storageVersion || checkStorageVersion(storageVersion)
  installPages(pages, first, samples)
  installPictures(picture)
  Object.assign(pageConfig, config)
  Object.assign(deployment, { servers: servers?.[environment.release], taxi })
  onRaise(notifyAll)
  watchForBack()
  onLoadError(offerReload)
  // When the session has ended, the sign-in page replaces the open pages: they must not continue as another user. When
  // this window's user has signed in again in another window, home replaces the sign-in page.
  whenSessionChanges((change) => {
    const top = stack.at(-1)
    const isSignIn = top?.path === pageConfig.signIn
    if (change !== 'back') {
      if (!isSignIn) open(pageConfig.ended[change], false)
    } else if (isSignIn) {
      open(pageConfig.home, false)
      navigatorOf(top).pop()
    }
  })
  preventFocusZoom()
  installColours()
  createApp(PhoneShell).use(elements).mount('#phone')
  const requested = /[?&]page=(.*)/.exec(location.search)?.[1]
  begin(requested && addressFrom(requested), hasSession(), isStorageCurrent)
  Object.assign(window, { phone: { sim } })
  const loads = Array.from(new Set([...next, ...pagePaths()]), (path) => () => prefetchPage(path))
  // The first frame must not wait for this.
  addEventListener('load', () => void afterFrame().then(() => prefetch(loads)))
}

/** Stops iPhones from zooming in, for good, when a field with small text gets the focus. Two fingers can still zoom. */
function preventFocusZoom(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport && /iPhone|iPod/.test(navigator.userAgent)) viewport.content += ', maximum-scale=1'
}

/** Returns a page's address from the text after `?page=`, which may be percent-encoded as a whole. */
function addressFrom(text: string): string {
  if (text.includes('?')) return text
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
