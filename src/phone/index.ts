// What pages, widgets and the shared services take from the phone.
import { createApp, type Component } from 'vue'
import './base.css'
import { elements } from './elements'
import { installPictures, type PackagedPicture } from './elements/pictures'
import { installServers } from './elements/served'
import { environment } from './environment'
import { fetchLateCode } from './late'
import { provided } from './native/provided'
import { onRaise, sim } from './sim'
import { open, signIn, tellAll } from './navigator'
import { fetchWhileIdle, installPages, type Unopened } from './pages'
import PhoneShell from './phone.vue'
import type { SamplePage } from './types'

export { bundleBase, pagePath, units } from './environment'
export { usePhone } from './page'
export type * from './types'

export interface Setup {
  /** every page by its path, with the way to its code */
  pages: Record<string, () => Promise<{ default: Component }>>
  /** the page that stands for those that aren't there yet */
  unopened?: Unopened
  /** the address of a packaged picture, by its file name */
  picture?: PackagedPicture
  /** the company's servers, by release: their files want the session, their web pages may be shown */
  servers?: Readonly<Record<string, Readonly<Record<'api' | 'channel' | 'platform', string>> | undefined>>
  /** whether the taxi service's page has what it needs */
  taxi?: boolean
  /** pages that can be opened from beside the phone */
  samples?: () => Promise<Record<string, SamplePage>>
}

/** Starts the phone at the sign-in page, or at the page that the browser's address asks for. */
export function startPhone({ pages, unopened, picture, servers, taxi = false, samples }: Setup): void {
  installPages(pages, unopened)
  const present = servers?.[environment.release]
  installPictures(picture, present?.api)
  installServers(Object.values(present ?? {}))
  Object.assign(provided, { server: present?.api, taxi })
  onRaise(tellAll)
  const asked = /[?&]page=(.*)/.exec(location.search)?.[1]
  open(asked ? addressFrom(asked) : signIn, false)
  const app = createApp(PhoneShell, { samples })
  app.use(elements)
  app.mount('#phone')
  Object.assign(window, { phone: { sim } })
  addEventListener('load', () =>
    setTimeout(() => {
      fetchWhileIdle()
      void fetchLateCode()
    }, 300),
  )
}

/** `?page=` takes the rest of the address, as it is or percent-encoded as a whole. */
function addressFrom(text: string): string {
  if (text.includes('?') || !/%3f/i.test(text)) return text
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
