// The app's native modules, by the names that pages call them by. One file for each module.
import type { PageInstance } from '../page'
import type { Answer } from '../types'

/** Texts shown while something is under way. */
export interface Progress {
  progress(options: { msg: string }): void
  dismiss(): void
}

export interface Located {
  /** with its suffix, as "北京市"; absent when the place is unknown */
  city?: string
  lat?: number
  lon?: number
}

export interface ActivityModule {
  getLoc(): Promise<Located>
  call(number: string): void
  connect(numbers: string[]): void
  navi(latitude: number | string, longitude: number | string, name: string, address: string): void
  getMsg(key: string): Promise<{ msg: string }>
  setMsg(key: string, count: number | string): void
  setValue(key: string, value: string): void
  setBadge(count: number | string): void
  showdidi(): void
  openUrl(address: string): void
  shareWithLink(link: string, title: string, text: string, picture: string): void
  openImageDetail(address: string): void
  saveImg(): Promise<{ data: string }>
  start(): void
}

export interface Native {
  activity: ActivityModule
  progress: Progress
  dialog: {
    /** a box for an opinion, which may stay empty */
    confirm(): Promise<{ result: string; msg?: string }>
    confirmDialog(title: string, message: string, button: string): Promise<void>
  }
  calendarModule: {
    showSingleSelectCalendar(day: string): Promise<Answer<string>>
    showCalendarWithDate(last: string): Promise<Answer<string>>
    /** the JSON text of {start, end} */
    showDoubleSelectCalendar(arrival: string, departure: string): Promise<Answer<string>>
    showHotelCalendarWithDate(
      last: string,
      arrival: string,
      departure: string,
    ): Promise<Answer<{ start: string; end: string }>>
  }
  fileChooser: {
    /** the JSON text of [{fileKey, reimNo}]; `result` "over" for more than 20 pictures in all */
    upload(address: string, token: string, userId: string, attached?: number): Promise<UploadAnswer>
    openCamera(address?: string, token?: string, userId?: string): Promise<UploadAnswer>
    uploadBill(address: string, token: string, userId: string, path: string): Promise<UploadAnswer>
  }
  fileData: { getFileData(kind: 'travel' | 'reim' | 'loan'): Promise<Answer<string>> }
  openNativePageModule: { openNativePage(name: string, options: Record<string, unknown>): void }
  scan: { scan(): Promise<ScanAnswer>; pay(): Promise<ScanAnswer> }
  pay: { pay(title: string, amount: string): Promise<{ result: string; psd?: string }> }
  statusBar: {
    setNaviSatusBarLightContent(): void
    newSetNaviSatusBarLightContent(): void
    setNaviSatusBarDefalut(): void
    newSetNaviSatusBarDefalut(): void
  }
  permission: {
    checkPermission(name: string): Promise<{ granted: boolean }>
    requestPermission(name: string, options?: unknown): Promise<{ granted: boolean }>
  }
  network: { isNetworkAvailable(): Promise<'true' | 'false'> }
  tagalias: { setTagAndAlias(tags: string[], alias: string): void }
  contact: { get(): Promise<Answer<{ id: string; contactName: string; contactMobile: string }[]>> }
  wxtoast: { isNotificationEnabled(text: unknown): void }
  screenShot: { screenShot(address: string, token: string, userId: string): Promise<UploadAnswer> }
  photoBrowser: { showPhotoBrowser(address: string): void }
  share: { shareWithLink(link: string, title: string, text: string, picture: string): void }
  openURL: { openUrl(address: string): void }
  config: { requireToken(token: string): void }
  event: { openURL(address: string): void }
  pop: {
    /** closes the calling page and the `count` pages beneath it, but never home */
    popToView(count: number): void
    popMain(): void
    clearMiddleViewControllers(): void
  }
}

export interface UploadAnswer {
  result: string
  data?: string
}

export interface ScanAnswer {
  result: string
  from?: 'qrcode' | 'pay' | 'manual'
  data?: string
}

export function createNative(_page: PageInstance): Native {
  const module = new Proxy({}, { get: () => async () => ({}) })
  return new Proxy({} as Native, { get: () => module })
}
