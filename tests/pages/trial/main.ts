// A phone whose every page is a puppet: a test holds the phone of each and sees what it was told.
import { startPhone, type Phone } from '@/phone'
import { pageConfig } from '@/page-config'

declare global {
  interface Window {
    /** the phone of each page by the name in its address, as "a" of `puppet?a` */
    phones: Record<string, Phone>
    heard: string[]
  }
}
window.phones = {}
window.heard = []

const puppet = () => import('./puppet.vue')
const others = import.meta.glob<{ default: object }>('./*.vue')

startPhone({
  servers: { '0': { api: location.origin, channel: location.origin, platform: location.origin } },
  pageConfig,
  pages: {
    'login-mv': puppet,
    'components/main/main-mv': puppet,
    ...Object.fromEntries(Object.entries(others).map(([file, load]) => [file.slice(2, -4), load])),
  },
})
