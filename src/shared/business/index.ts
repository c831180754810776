// The service `business`: names of codes and states, texts of amounts and dates, and validators.
import type { Phone } from '@/phone'
import { assign } from '#domain/assign'
import type { CodeOf } from '#domain/codes/code'
import { Network } from '#domain/codes/hotels'
import { chinaNow } from '#domain/dates'
import type { HotelRoom } from '#domain/records/hotel'
import type { RoomFeature } from '@/between-pages/hotels'
import type { Api } from '../api'
import type { Utils } from '../utils'
import { getFacility } from './amenities'
import { createCodes } from './codes'
import { createDates } from './dates'
import { createHotels } from './hotels'
import { getInsuranceDetails } from './insurance'
import { lists } from './lists'
import { statuses } from './statuses'
import { trace } from './trace'
import { checks, texts } from './validators'

/**
 * The service `business`. Leaves out the functions that `utils` also has, but with other results: use those of `domain`.
 */
export type Business = Omit<ReturnType<typeof createBusiness>, 'toDecimal' | 'getDateStr'>

/** The footer of a list: its text, and whether it is shown. */
export interface ListFooter {
  loadText: string
  loading_display: 'show' | 'hide'
  loading_refresh_display: 'show' | 'hide'
}

/** The kinds of footer that a list can show below its last row: 无更多数据, 加载更多, or none. */
export const Footer = { end: 0, more: 1, hidden: 2 } as const
export type Footer = CodeOf<typeof Footer>
const footers: Record<Footer, string> = {
  [Footer.end]: '无更多数据',
  [Footer.more]: '加载更多',
  [Footer.hidden]: '',
}

/** The badge of a tab. `iconShow` is true if the badge is shown, and "" if it is hidden. */
export interface TabBadge {
  iconWidth: number
  iconShow: boolean | ''
  iconCount: number | string
}

const networks: Record<Network, string> = {
  [Network.none]: '无',
  [Network.freeCable]: '免费宽带',
  [Network.paidCable]: '收费宽带',
  [Network.freeWifi]: '免费WIFI',
  [Network.paidWifi]: '收费WIFI',
}
/** Returns the internet connection of a room, such as 免费WIFI; "" if it is unknown. */
const getNetInfo = ({ broadnet }: Partial<HotelRoom>) =>
  (typeof broadnet === 'string' && networks[broadnet]) || ''

/**
 * Returns copies of the functions in `all`. Each copy also writes its result to the debug log, but never the user's
 * input.
 */
function withLog<T extends Record<string, (...input: never[]) => boolean>>(
  all: T,
  log: (line: string) => void,
): T {
  const logged = Object.entries(all).map(([name, check]) => [
    name,
    (...input: never[]) => {
      const result = check(...input)
      log(`${name}: ${result}`)
      return result
    },
  ])
  return Object.fromEntries(logged) as T
}

/** Creates the service `business` for one page. Pages get it from `useShared`. */
export const createBusiness = (phone: Phone, api: Api, utils: Utils, now: () => Date = chinaNow) => ({
  ...createCodes(api, utils),
  ...createDates(now),
  ...createHotels(now),
  ...statuses,
  ...withLog(checks, utils.log),
  ...texts,
  ...trace,
  ...lists,
  getInsuranceDetails,
  getNetInfo,

  /** Shows the footer of a list for one second. With `Footer.hidden`, hides the footer at once. */
  initLoading(list: ListFooter, kind: Footer): void {
    const show = (display: 'show' | 'hide') =>
      assign(list, { loading_display: display, loading_refresh_display: display })
    list.loadText = footers[kind]
    show(kind === Footer.hidden ? 'hide' : 'show')
    if (kind !== Footer.hidden) phone.after(1000, () => show('hide'))
  },

  /**
   * Sets the count in the badge of a tab, and hides the badge if the count isn't above 0. Does nothing if there is no
   * tab with this index.
   */
  initCount(index: number, count: number | string | undefined, tabs: TabBadge[]): void {
    const tab = tabs[index]
    if (!tab) return
    const number = Number(count)
    if (count && !Number.isNaN(number))
      tab.iconWidth = number > 0 && number < 10 ? 24 : number < 100 ? 36 : 50
    const shown = !!count && number > 0
    assign(tab, { iconShow: shown || '', iconCount: shown ? count : 0 })
  },

  /**
   * Returns the features of a room, such as its area and its beds, each with an icon. Leaves out features for which the
   * server has sent no value, and the window if the room has none.
   */
  initDevices(room: Partial<HotelRoom>): RoomFeature[] {
    const features: [unknown, string, string][] = [
      [room.area, 'area', `${room.area}平米`],
      [room.bedType, 'bed', `${room.bedType}`],
      [room.hasWindow, 'bed', '有窗'],
      [room.broadnet, 'wifi', getNetInfo(room)],
      [room.floor, 'floor', `${room.floor}层`],
      [room.capcity, 'cateroty', `可入住${room.capcity}人`],
    ]
    return features
      .filter(([value]) => value)
      .map(([, icon, text]) => ({ src: `assets:icon_hotel_${icon}.png`, text }))
  },

  /** Returns whether this is the edition Morva. The other edition is voyo. */
  isMvApp(): boolean {
    utils.log(phone.environment.appName)
    return utils.isMvApp()
  },

  /** Copies a text to the clipboard, and shows a toast that says whether that has worked. Does nothing without a text. */
  async setStringToClipboard(text: string | undefined): Promise<void> {
    if (text) utils.toast((await phone.clipboard(text)) ? '已复制到剪切板' : '无法复制到剪切板')
  },

  // No page calls the functions below.
  getFacility,
  /** The same as `utils.remove`: deletes what is stored under a key. */
  removeKey: (key: string) => void utils.remove(key),
})
