// The emulated phone. Exports what pages, widgets and shared services use, and `startPhone`.
import { createApp } from 'vue'
import './base.css'
import { afterFrame } from './after-frame'
import { watchForBack } from './back-button'
import { installColours } from './colours'
import { elements } from './elements'
import { pagePath } from './environment'
import { navigatorOf, notifyAll, openFirstPage, openPage, stack } from './navigator'
import { installPages } from './pages'
import PhoneShell from './phone.vue'
import { setup, type Setup } from './setup'
import { onRaise, sim } from './sim'
import { checkStorageVersion, hasSession, isStored, whenSessionChanges } from './storage'
import { badge } from './window-title'

export { fieldName } from './elements/field'
export { refocus } from './elements/touch'
export { toRem } from './environment'
export { isOn, type Booleanish } from './flag'
export { useLayer } from './layers'
export { usePhone } from './page-phone'
export type { PageConfig } from './setup'
export type * from './types'

/** Starts the client in the element `#phone`. Call it once. For the page that opens, see `openFirstPage`. */
export function startPhone(options: Setup): void {
  Object.assign(setup, options)
  const { first, pages, preload, home, homeData, signIn, ended, storageVersion } = setup
  const requested = /[?&]page=(.*)/.exec(location.search)?.[1]
  const address = requested && addressFrom(requested)
  // Request the first page's code now: on a slow phone, the other lines take a while.
  const firstPath = pagePath(address ?? (hasSession() ? home : signIn))
  if (Object.hasOwn(pages, firstPath)) void pages[firstPath]!().catch(console.error)

  if (storageVersion) checkStorageVersion(storageVersion)
  installPages(pages, first)
  onRaise(notifyAll)
  watchForBack()
  // All windows share one session: react if the user signs in or out in another window.
  whenSessionChanges((change) => {
    const top = stack.at(-1)
    const isSignIn = top?.path === signIn
    if (change !== 'back') {
      // The session has ended or belongs to another user, who mustn't see the last user's notifications.
      Object.assign(sim.counters, { msg_approval: 0, msg_apply: 0 })
      badge.value = 0
      // The sign-in page closes all other pages.
      if (!isSignIn) openPage(ended[change], false)
    } else if (isSignIn) {
      // The user has signed in: replace the sign-in page by home.
      openPage(home, false)
      navigatorOf(top).pop()
    }
  })
  preventFocusZoom()
  installColours()
  createApp(PhoneShell).use(elements).mount('#phone')
  openFirstPage(address, hasSession(), homeData.every(isStored))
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
  let address = text
  try {
    address = decodeURIComponent(text)
  } catch {
    // The text isn't encoded.
  }
  // Messengers add parameters to a forwarded link, such as "&from=singlemessage".
  return address.includes('?') ? address : address.replace(/&.*/, '')
}
