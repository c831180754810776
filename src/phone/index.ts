// What pages, widgets and the shared services take from the phone.
import { createApp, type Component } from 'vue'
import './base.css'
import { watchForBack } from './back-button'
import { installColours } from './colours'
import { deployment, type Servers } from './deployment'
import { elements } from './elements'
import { installPictures, type PackagedPicture } from './elements/pictures'
import { environment } from './environment'
import { afterFrame, prefetch, whenLost } from './load-order'
import { begin, navigatorOf, open, stack, tellAll } from './navigator'
import { offerNewer } from './newer-client'
import { pageConfig, type PageConfig } from './page-config'
import { installPages, pagePaths, prefetchPage, type Pages, type Samples } from './pages'
import PhoneShell from './phone.vue'
import type { Release } from './release'
import { onRaise, sim } from './sim'
import { hasSession, renewRecords, whenSessionChanges, type StorageVersion } from './storage'

export { fieldName } from './elements/field'
export { toRem } from './environment'
export { isOn, type Booleanish } from './flag'
export type { PageConfig } from './page-config'
export { useLayer } from './layers'
export { usePhone } from './page-phone'
export type * from './types'

interface Setup {
  /** the page that the phone's own code brings along */
  first?: Record<string, Component>
  /** the way to the code of each page, by its path */
  pages: Pages
  /** the pages that a user is likely to open first, whose code is fetched before that of all others */
  next?: readonly string[]
  pageConfig: PageConfig
  /** all pages with something to show, for whoever tries them out */
  samples?: Samples
  /** the address of a packaged picture, by its file name */
  picture?: PackagedPicture
  /** the company's servers, by release */
  servers?: Readonly<Partial<Record<Release, Servers>>>
  /** where the taxi service is, if its page has what it needs */
  taxi?: string
  /** what pages keep in storage */
  storageVersion?: StorageVersion
}

/** Starts the phone at home or at the sign-in page, or at the page that the browser's address asks for. */
export function startPhone(setup: Setup): void {
  const { first, pages, next = [], pageConfig: told, samples, picture, servers, taxi, storageVersion } = setup
  const isKnown = !storageVersion || renewRecords(storageVersion)
  installPages(pages, first, samples)
  installPictures(picture)
  Object.assign(pageConfig, told)
  Object.assign(deployment, { servers: servers?.[environment.release], taxi })
  onRaise(tellAll)
  watchForBack()
  whenLost(offerNewer)
  // What stands open here belongs to whoever has worked with that session, and must not go on as somebody else's.
  // Who is signed in already has nothing to do on the sign-in page.
  whenSessionChanges((news) => {
    const seen = stack.at(-1)
    const isSignIn = seen?.path === pageConfig.signIn
    if (news !== 'back') {
      if (!isSignIn) open(pageConfig.ended[news], false)
    } else if (isSignIn) {
      open(pageConfig.home, false)
      navigatorOf(seen).pop()
    }
  })
  keepSize()
  installColours()
  createApp(PhoneShell).use(elements).mount('#phone')
  const asked = /[?&]page=(.*)/.exec(location.search)?.[1]
  begin(asked && addressFrom(asked), hasSession(), isKnown)
  Object.assign(window, { phone: { sim } })
  const ahead = Array.from(new Set([...next, ...pagePaths()]), (path) => () => prefetchPage(path))
  // Not before the first frame has been drawn.
  addEventListener('load', () => void afterFrame().then(() => prefetch(ahead)))
}

/** An iPhone enlarges the page for a field of small letters, and leaves it so. Two fingers still zoom. */
function keepSize(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport && /iPhone|iPod/.test(navigator.userAgent)) viewport.content += ', maximum-scale=1'
}

/** `?page=` takes the rest of the address, as it is or percent-encoded as a whole. */
function addressFrom(text: string): string {
  if (text.includes('?')) return text
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
