import { defineAsyncComponent } from 'vue'
import { toHalfWidth } from '#domain/typed-texts'
import { showDialog } from '../dialogs/show-dialog'
import { toast } from '../dialogs/toasts'
import { copyText } from '../movement'
import { navigatorOf, openPage } from '../navigator'
import type { PageInstance } from '../page'
import { setup } from '../setup'
import { counters, recordCall } from '../sim'
import { badge } from '../window-title'
import { locate, type Located } from './location'

type Counter = keyof typeof counters

export interface ActivityModule {
  /**
   * Resolves to the phone's position and the nearest city. Resolves to {} if the user denies access to the position, if
   * the position isn't found within three seconds, or if no city is within 1,200 km.
   */
  getLoc(): Promise<Located>
  /** Opens the phone's dialler with the first number in a text. Does nothing if the text contains no digit. */
  call(text: string): void
  /** Shows a list of phone numbers. The user can choose one to call. */
  connect(numbers: string[]): void
  /** Opens a sheet with the name and address of a place, and a link that shows the place in the phone's maps app. */
  navi(latitude: number | string, longitude: number | string, name: string, address: string): void
  /**
   * Resolves to the number of notifications about new approval work (`msg_approval`) or new messages (`msg_apply`),
   * such as { msg: "3" }.
   */
  getMsg(key: Counter): Promise<{ msg: string }>
  /** Sets the number that `getMsg(key)` returns. The key "showback" has no effect. */
  setMsg(key: Counter | 'showback', count: number | string): void
  /** Passes a value to the app's native code, such as the session token. Has no effect in this emulated phone. */
  setValue(key: string, value: string): void
  /** Sets the number on the app's icon. In a browser it is shown in the window's title. */
  setBadge(count: number | string): void
  /** Opens the page of the taxi service, or a notice if the company has no taxi service. */
  showdidi(): void
  /**
   * Opens an `http` or `https` address in a new window. Does nothing for any other address. On iOS, call
   * `openURL.openUrl` instead.
   */
  openUrl(address: string): void
  /**
   * Shares a link. If the browser can't share links, copies the link and shows a toast. `picture` is unused. On iOS,
   * call `share.shareWithLink` instead.
   */
  shareWithLink(link: string, title: string, text: string, picture: string): void
  /** Shows a picture over the whole screen. On iOS, call `photoBrowser.showPhotoBrowser` instead. */
  openImageDetail(address: string): void
  /**
   * Makes a picture of the visible page's whole content, without the title bar. `data` is the picture's address for
   * `fileChooser.uploadBill`, or "" after an error. On iOS, call `screenShot.screenShot` instead.
   */
  saveImg(): Promise<{ data: string }>
  /** Closes all pages and opens the sign-in page. Only on Android. */
  start(): void
}

const linksSheet = defineAsyncComponent(() => import('./links-sheet.vue'))
const pictureViewer = defineAsyncComponent(() => import('./picture-viewer.vue'))

interface Link {
  text: string
  href: string
}

/**
 * Finds the first phone number in a text. Brackets can surround its area code, as in "+86 (10) 65001234". A blank after
 * seven digits in a row ends the number.
 */
const firstNumber = /(\+?\d{0,4}[\p{Zs}\p{Pd}]*\()?\+?\d([\d.)\p{Pd}]|(?<!\d{7})\p{Zs})*/u

/** Returns a link that dials the first number in a text, such as "010-65001234、010-65005678" or "010-65001234转801". */
function phoneLink(text: unknown): string {
  const [number = ''] = firstNumber.exec(toHalfWidth(String(text ?? ''))) ?? []
  return `tel:${number.replace(/[^\d+\- ]/g, '').trim()}`
}

/** The beginning of a link that opens the phone's maps app. iPhones don't support `geo:`. */
const mapScheme = /Mac OS/.test(navigator.userAgent) ? 'maps:?q=' : 'geo:'

export const createActivity = (page: PageInstance): ActivityModule => {
  async function showLinks(call: string, attributes: { title: string; text?: string; links: Link[] }) {
    const href = await showDialog(page, { component: linksSheet, attributes, cancelled: '' })
    if (href) recordCall(call, href)
  }
  return {
    getLoc: locate,
    call(text) {
      const href = phoneLink(text)
      if (!/\d/.test(href)) return
      recordCall('activity.call', href)
      location.href = href
    },
    connect: (numbers) =>
      void showLinks('activity.call', {
        title: '拨打电话',
        links: numbers.map((text) => ({ text, href: phoneLink(text) })),
      }),
    navi: (latitude, longitude, name, address) =>
      void showLinks('activity.navi', {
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
      recordCall('activity.setBadge', count)
      badge.value = Number(count)
    },
    showdidi: () => navigatorOf(page).push({ address: setup.taxi }),
    openUrl(address) {
      if (!/^https?:\/\//i.test(address)) return
      recordCall('activity.openUrl', address)
      open(address, '_blank', 'noopener')
    },
    shareWithLink(url, title, text) {
      recordCall('activity.shareWithLink', url, title, text)
      const copy = async () => toast((await copyText(url)) ? '链接已复制' : '链接无法复制')
      if (!navigator.share) return void copy()
      void navigator.share({ url, title, text }).catch((error: DOMException) => {
        if (error.name !== 'AbortError') void copy()
      })
    },
    openImageDetail: (address) =>
      void showDialog(page, { component: pictureViewer, attributes: { address }, cancelled: undefined }),
    async saveImg() {
      const { drawPage } = await import('./page-picture')
      return { data: await drawPage() }
    },
    start() {
      if (page.life !== 'closed') openPage(setup.signIn, false)
    },
  }
}
