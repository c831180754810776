// The app's native modules, by the names that pages call them by. One file for each module;
// those of a line or two stand here, with the iOS twins of what `activity` does elsewhere.
import { markBusy, unmarkBusy } from '../dialogs/busy'
import { toast } from '../dialogs/toasts'
import { isOnline } from '../http'
import { navigatorOf, wayBackOf } from '../navigator'
import type { PageInstance } from '../page'
import { prepared, record, simulated } from '../sim'
import { resolveInTurn } from '../turns'
import { createActivity, type ActivityModule } from './activity'
import { createCalendarModule, type CalendarModule } from './calendar-module'
import { createContact, type ContactModule } from './contact'
import { createDialog, type DialogModule } from './dialog'
import { createFileChooser, type FileChooser, type MaybePromise, type UploadAnswer } from './file-chooser'
import { fileData, type FileData } from './file-data'
import { createOpenNativePageModule, type OpenNativePageModule } from './open-native-page-module'
import { createPay, type PayModule } from './pay'
import { createScan, type ScanModule } from './scan'
import { statusBar, type StatusBar } from './status-bar'

export interface Native {
  activity: ActivityModule
  progress: {
    /** Marks the page as busy, or changes the text; taps are refused from this call on, and the way back unless told. */
    progress(options: { msg: string; mayLeave?: boolean }): void
    /** Takes the mark off, however often it was set. */
    dismiss(): void
  }
  dialog: DialogModule
  calendarModule: CalendarModule
  fileChooser: FileChooser
  fileData: FileData
  openNativePageModule: OpenNativePageModule
  scan: ScanModule
  pay: PayModule
  contact: ContactModule
  permission: {
    checkPermission(name: string): Promise<{ granted: boolean }>
    requestPermission(name: string, options?: unknown): Promise<{ granted: boolean }>
  }
  network: { isNetworkAvailable(): Promise<'true' | 'false'> }
  /** Names the user to the push service; an empty list and an empty alias clear both. */
  tagalias: { setTagAndAlias(tags: string[], alias: string): void }
  event: { openURL(address: string): void }
  /** A toast, in spite of its name. */
  wxtoast: { isNotificationEnabled(text: unknown): void }
  statusBar: StatusBar
  screenShot: {
    screenShot(address: string, token: MaybePromise, userId: MaybePromise): Promise<UploadAnswer>
  }
  photoBrowser: { showPhotoBrowser(address: string): void }
  share: { shareWithLink(link: string, title: string, text: string, picture: string): void }
  openURL: { openUrl(address: string): void }
  config: { requireToken(token: string): void }
  pop: {
    /** closes the calling page and the `count` pages beneath it, but never home */
    popToView(count: number): void
    popMain(): void
    clearMiddleViewControllers(): void
  }
}

export function createNative(page: PageInstance): Native {
  const activity = createActivity(page)
  const fileChooser = createFileChooser(page)
  const granted = async () => ({ granted: simulated.camera })
  const dismiss = () => unmarkBusy(page)
  page.owner.ends.add(dismiss)
  const others = withPreparedAnswers<Omit<Native, 'permission'>>({
    activity,
    progress: { progress: ({ msg, mayLeave }) => markBusy(page, msg, mayLeave), dismiss },
    dialog: createDialog(page),
    calendarModule: createCalendarModule(page),
    fileChooser,
    fileData,
    openNativePageModule: createOpenNativePageModule(page),
    scan: createScan(page),
    pay: createPay(page),
    contact: createContact(page),
    network: { isNetworkAvailable: async () => ((await isOnline()) ? 'true' : 'false') },
    tagalias: { setTagAndAlias: (tags, alias) => record('tagalias.setTagAndAlias', tags, alias) },
    event: { openURL: (address) => navigatorOf(page).push({ address }) },
    wxtoast: { isNotificationEnabled: (text) => toast(text) },
    statusBar,
    screenShot: {
      async screenShot(address, token, userId) {
        const { data } = await activity.saveImg()
        return fileChooser.uploadBill(address, token, userId, data)
      },
    },
    photoBrowser: { showPhotoBrowser: activity.openImageDetail },
    share: { shareWithLink: activity.shareWithLink },
    openURL: { openUrl: activity.openUrl },
    config: { requireToken() {} },
    pop: wayBackOf(page),
  })
  // No message: the camera opens within the tap that has asked for it, or not at all.
  return { ...others, permission: { checkPermission: granted, requestPermission: granted } }
}

type Method = (...args: never[]) => unknown

/** Every answer comes in a later turn, and none fails. One that was prepared comes without a box. */
function withPreparedAnswers<Modules extends object>(native: Modules): Modules {
  const wrap = (name: string, method: Method) =>
    ((...args) => {
      const ready = prepared(name)
      if (ready) return resolveInTurn(ready.record)
      const made = method(...args)
      if (!(made instanceof Promise)) return made
      return made.then(resolveInTurn, (error) => {
        console.error(error)
        return resolveInTurn({ result: 'failed' })
      })
    }) as Method
  const modules = Object.entries(native).map(([module, methods]) => [
    module,
    Object.fromEntries(
      Object.entries<Method>(methods).map(([name, method]) => [name, wrap(`${module}.${name}`, method)]),
    ),
  ])
  return Object.fromEntries(modules) as Modules
}
