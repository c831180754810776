// Whatever the app's main window does for pages: place, calls, counters, links and pictures.
import { showDialog } from '../dialogs/boxes'
import { toast } from '../dialogs/toasts'
import { lazy, lazyComponent } from '../load-order'
import { copyText } from '../movement'
import { navigatorOf, open as openPage } from '../navigator'
import type { PageInstance } from '../page'
import { pageConfig } from '../page-config'
import { counters, record } from '../sim'
import { badge } from '../window-title'
import { locate, type Located } from './location'

type Counter = keyof typeof counters

export interface ActivityModule {
  /** Always answers, within three seconds; empty when the place is unknown. */
  getLoc(): Promise<Located>
  call(number: string): void
  /** Offers several numbers to call. */
  connect(numbers: string[]): void
  /** Shows the way to a place. */
  navi(latitude: number | string, longitude: number | string, name: string, address: string): void
  /** A counter, as text. */
  getMsg(key: Counter): Promise<{ msg: string }>
  setMsg(key: Counter | 'showback', count: number | string): void
  setValue(key: string, value: string): void
  /** The number at the app's icon. */
  setBadge(count: number | string): void
  /** The taxi service. */
  showdidi(): void
  openUrl(address: string): void
  shareWithLink(link: string, title: string, text: string, picture: string): void
  /** A picture over the whole screen. */
  openImageDetail(address: string): void
  /** A picture of the page on screen; answers where it lies, or "". */
  saveImg(): Promise<{ data: string }>
  /** Closes everything and begins at the sign-in page. */
  start(): void
}

const linksSheet = lazyComponent(() => import('./links-sheet.vue'))
const pictureViewer = lazyComponent(() => import('./picture-viewer.vue'))
const fetchPagePicture = lazy(() => import('./page-picture'))

interface Link {
  text: string
  href: string
}

const dialled = (number: unknown): string => `tel:${String(number ?? '').replace(/[^\d+\- ]/g, '')}`
/** An iPhone knows its own maps only. */
const mapScheme = /Mac OS/.test(navigator.userAgent) ? 'maps:?q=' : 'geo:'

export const createActivity = (page: PageInstance): ActivityModule => {
  async function offer(call: string, attributes: { title: string; text?: string; links: Link[] }) {
    const href = await showDialog(page, { component: linksSheet, attributes, cancelled: '' })
    if (href) record(call, href)
  }
  return {
    getLoc: locate,
    call(number) {
      const href = dialled(number)
      if (!/\d/.test(href)) return
      record('activity.call', href)
      location.href = href
    },
    connect: (numbers) =>
      void offer('activity.call', {
        title: '拨打电话',
        links: numbers.map((text) => ({ text, href: dialled(text) })),
      }),
    navi: (latitude, longitude, name, address) =>
      void offer('activity.navi', {
        title: '导航',
        text: [name, address].filter(Boolean).join('\n'),
        links: [{ text: '打开地图', href: `${mapScheme}${Number(latitude)},${Number(longitude)}` }],
      }),
    getMsg: async (key) => ({ msg: String(counters[key]) }),
    setMsg(key, count) {
      if (key !== 'showback') counters[key] = Number(count)
    },
    setValue() {},
    setBadge(count) {
      record('activity.setBadge', count)
      badge.value = Number(count)
    },
    showdidi: () => navigatorOf(page).push({ address: pageConfig.taxi }),
    openUrl(address) {
      if (!/^https?:\/\//i.test(address)) return
      record('activity.openUrl', address)
      open(address, '_blank', 'noopener')
    },
    shareWithLink(url, title, text) {
      record('activity.shareWithLink', url, title, text)
      const copy = async () => toast((await copyText(url)) ? '链接已复制' : '链接无法复制')
      if (!navigator.share) return void copy()
      void navigator.share({ url, title, text }).catch((error: DOMException) => {
        if (error.name !== 'AbortError') void copy()
      })
    },
    openImageDetail: (address) =>
      void showDialog(page, { component: pictureViewer, attributes: { address }, cancelled: undefined }),
    async saveImg() {
      const found = await fetchPagePicture().catch(() => undefined)
      return { data: (await found?.drawPage()) ?? '' }
    },
    start() {
      if (page.life !== 'closed') openPage(pageConfig.signIn, false)
    },
  }
}
