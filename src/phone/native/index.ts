// The app's native modules. Their functions differ between iOS and Android: to open a web address, pages call
// `openURL.openUrl` on iOS and `activity.openUrl` on Android.
import { markBusy, unmarkBusy } from '../dialogs/busy'
import { toast } from '../dialogs/toasts'
import { isOnline } from '../http'
import { navigatorOf, popModuleOf } from '../navigator'
import type { PageInstance } from '../page'
import { recordCall, simulated, takePrepared } from '../sim'
import { resolveInTurn } from '../turns'
import { createActivity, type ActivityModule } from './activity'
import { createCalendarModule, type CalendarModule } from './calendar-module'
import { createContact, type ContactModule } from './contact'
import { createDialog, type DialogModule } from './dialog'
import { createFileChooser, type FileChooser, type MaybePromise, type UploadResult } from './file-chooser'
import { fileData, type FileData } from './file-data'
import { createOpenNativePageModule, type OpenNativePageModule } from './open-native-page-module'
import { createPay, type PayModule } from './pay'
import { createScan, type ScanModule } from './scan'
import { statusBar, type StatusBar } from './status-bar'

export interface Native {
  activity: ActivityModule
  progress: {
    /**
     * Shows the busy indicator, or changes its text. Until `dismiss` is called, taps on the page do nothing, and Back
     * works only if `mayLeave` is true.
     */
    progress(options: { msg: string; mayLeave?: boolean }): void
    /** Hides the busy indicator, however often `progress` was called. */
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
  /**
   * Registers the phone with the push service. `alias` is the name under which the service reaches the user, and `tags`
   * are the names of the user's groups, such as the department. An empty list and an empty alias end the registration.
   * This emulated phone only lists the call in the panel.
   */
  tagalias: { setTagAndAlias(tags: string[], alias: string): void }
  /** Opens a page of the client, not a web address. */
  event: { openURL(address: string): void }
  /** Shows a toast, despite the function's name. */
  wxtoast: { isNotificationEnabled(text: unknown): void }
  statusBar: StatusBar
  /** Makes a picture of the visible page with `activity.saveImg`, and uploads it with `fileChooser.uploadBill`. */
  screenShot: {
    screenShot(address: string, token: MaybePromise, userId: MaybePromise): Promise<UploadResult>
  }
  photoBrowser: { showPhotoBrowser(address: string): void }
  share: { shareWithLink(link: string, title: string, text: string, picture: string): void }
  /** Opens an `http` or `https` address in a new window. */
  openURL: { openUrl(address: string): void }
  /** Has no effect in this emulated phone. */
  config: { requireToken(token: string): void }
  pop: {
    /** Closes the calling page and the `count` pages below it, but never home. */
    popToView(count: number): void
    /** Closes all pages above home. */
    popMain(): void
    /** Closes all pages between home and the top page. */
    clearMiddleViewControllers(): void
  }
}

/**
 * Creates the native modules of a page, which the page uses as `phone.native`. `Native` lists them. The promises of
 * their functions never reject: an error becomes the result `{ result: 'failed' }`.
 */
export function createNative(page: PageInstance): Native {
  const activity = createActivity(page)
  const fileChooser = createFileChooser(page)
  const granted = async () => ({ granted: simulated.camera })
  const dismiss = () => unmarkBusy(page)
  page.owner.cleanups.add(dismiss)
  const others = withPreparedResults<Omit<Native, 'permission'>>({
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
    tagalias: { setTagAndAlias: (tags, alias) => recordCall('tagalias.setTagAndAlias', tags, alias) },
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
    pop: popModuleOf(page),
  })
  // Don't pass `permission` to `withPreparedResults`, which delays results: browsers open the camera only while a
  // tap is handled.
  return { ...others, permission: { checkPermission: granted, requestPermission: granted } }
}

type Method = (...args: never[]) => unknown

/**
 * Wraps the functions of all modules:
 * - If `sim.answer` has prepared a result, the function isn't called, and the prepared result is returned.
 * - Promises resolve in a later turn and never reject: an error becomes the result `{ result: 'failed' }`.
 */
function withPreparedResults<Modules extends object>(native: Modules): Modules {
  const wrap = (name: string, method: Method) =>
    ((...args) => {
      const ready = takePrepared(name)
      if (ready) return resolveInTurn(ready.result)
      const result = method(...args)
      if (!(result instanceof Promise)) return result
      return result.then(resolveInTurn, (error) => {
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
