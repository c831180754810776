// The app's native modules, which pages use as `phone.native`.
import { markBusy } from '../dialogs/busy'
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
  /** functions for the phone's position, phone calls, maps, the numbers of notifications, links and pictures */
  activity: ActivityModule
  progress: {
    /**
     * Shows the busy indicator, or changes its text. The page ignores all input until `dismiss` is called. To wait for a
     * promise, use `useBusy` instead.
     */
    progress(options: { msg: string }): void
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
    /**
     * Resolves to whether the user has granted a permission, such as "android.permission.CAMERA". In this emulated
     * phone, the panel decides that.
     */
    checkPermission(name: string): Promise<{ granted: boolean }>
    /** Asks the user for a permission. This emulated phone doesn't ask: see `checkPermission`. */
    requestPermission(name: string, options?: unknown): Promise<{ granted: boolean }>
  }
  network: { isNetworkAvailable(): Promise<'true' | 'false'> }
  tagalias: {
    /**
     * Registers the phone with the push service. `alias` is the name under which the service reaches the user, and
     * `tags` are the names of the user's groups, such as the department. An empty list and an empty alias end the
     * registration. This emulated phone only lists the call in the panel.
     */
    setTagAndAlias(tags: string[], alias: string): void
  }
  event: {
    /** Opens a page of the client, not a web address. */
    openURL(address: string): void
  }
  wxtoast: {
    /** Shows a toast, despite the function's name. On iOS, call `phone.toast` instead. */
    isNotificationEnabled(text: unknown): void
  }
  statusBar: StatusBar
  screenShot: {
    /**
     * Makes the same picture as `activity.saveImg`, and uploads it: see `fileChooser.upload` for the parameters. On
     * Android, call `activity.saveImg` and `fileChooser.uploadBill` instead.
     */
    screenShot(address: string, token: MaybePromise, userId: MaybePromise): Promise<UploadResult>
  }
  photoBrowser: {
    /** Shows a picture over the whole screen, like `activity.openImageDetail` on Android. */
    showPhotoBrowser(address: string): void
  }
  share: {
    /** Shares a link, like `activity.shareWithLink` on Android. */
    shareWithLink(link: string, title: string, text: string, picture: string): void
  }
  openURL: {
    /** Opens a web address in a new window, like `activity.openUrl` on Android. */
    openUrl(address: string): void
  }
  config: {
    /** Passes a new session token to the app's native code. Only on iOS. Has no effect in this emulated phone. */
    requireToken(token: string): void
  }
  /** functions that close several pages at once. Only on iOS. */
  pop: {
    /** Closes the calling page and the `count` pages below it, but never home: `popToView(1)` closes two pages. */
    popToView(count: number): void
    /** Closes all pages above home. */
    popMain(): void
    /** Closes all pages between home and the top page. */
    clearMiddleViewControllers(): void
  }
}

/** Creates the native modules of a page, which the page uses as `phone.native`. */
export function createNative(page: PageInstance): Native {
  const activity = createActivity(page)
  const fileChooser = createFileChooser(page)
  const granted = async () => ({ granted: simulated.camera })
  let dismiss = () => {}
  const others = withPreparedResults<Omit<Native, 'permission'>>({
    activity,
    progress: {
      progress({ msg }) {
        dismiss()
        dismiss = markBusy(page, 'submitting', msg)
      },
      dismiss: () => dismiss(),
    },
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
