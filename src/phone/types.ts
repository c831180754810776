// The interface of the phone, as pages see it. The files beside this one implement it.
import type { BusyMark } from './dialogs/busy'
import type { Native } from './native'
import type { Release } from './release'

/**
 * The result of a native function. Only "success" comes with `data`; "cancel" means that the user has cancelled or the
 * page has been closed.
 */
export type NativeResult<T> =
  { result: 'success'; data: T } | { result: 'failed' | 'cancel'; data?: undefined }

export interface Environment {
  readonly platform: 'android' | 'iOS'
  /** the app's environment, such as `Release.test` */
  readonly release: Release
  /** "Morva" for the edition Morva; any other name means the edition voyo */
  readonly appName: string
  readonly appVersion: string
  readonly osVersion: string
  readonly buildVersion: string
  /** whether the client writes its debug log to the console */
  readonly debug: boolean
  /** the width of the phone's screen in device pixels */
  readonly deviceWidth: number
  readonly deviceHeight: number
}

export interface Navigator {
  /**
   * Opens a page on top of the page stack. `address` is a path with parameters, such as
   * "components/main/search?type=travel", or a full `file:` address. If there is no such page, a notice is shown in its
   * place. Opening the sign-in page closes all other pages. The page slides in unless `animated` is "false". The option
   * `push` has no effect.
   */
  push(options: { address: string; animated?: string; push?: string }): void
  /**
   * Closes the calling page. Pages on top of it stay open. An embedded page closes together with its host. A second
   * call does nothing. The option `address` has no effect.
   */
  pop(options?: { animated?: string; address?: string }): void
  /** Does the same as `pop`. */
  close(options?: { animated?: string }): void
  /**
   * Closes the calling page and all pages between it and home. Pages on top of it stay open, so a page can first open
   * the next page and then call `finishAll`. If the calling page is closed already, closes all pages above home.
   */
  finishAll(): void
  /** Removes the calling page from the browser's address, so that a reload doesn't open it again. */
  forgetAddress(): void
  /**
   * Call this function when the home page has loaded the user's data. If the page from the browser's address
   * (`?page=…`) was waiting for the data, it opens now, unless the user has opened another page meanwhile, or another
   * user had opened the waiting page.
   */
  openRequestedPage(): void
}

export interface Storage {
  /** Resolves to the text stored under `key`, even if it is "". The `result` is "failed" if there is none. */
  read(key: string): Promise<NativeResult<string>>
  /**
   * Stores `value` as text: convert objects to JSON first. If `value` is null or undefined, the stored text doesn't
   * change, and the `result` is "failed". If the browser's storage is full or forbidden, the `result` is "success", but
   * the text is lost when the client is closed or reloaded.
   */
  write(key: string, value: unknown): Promise<{ result: 'success' | 'failed' }>
  remove(key: string): Promise<{ result: 'success' }>
  /**
   * Removes all stored texts except those under `keys`. Keep `token` only when another user has just signed in, and
   * then overwrite it with the new session token: removing it would tell other windows that the session has ended.
   */
  keepOnly(keys: string[]): Promise<{ result: 'success' }>
}

/**
 * The type of the messages on each channel, by the channel's name. `declare module` in `src/between-pages` adds the
 * channels.
 */
export interface Messages {}

/**
 * An interface whose keys are the paths of all pages, such as "components/main/search". `declare module` in
 * `src/between-pages` adds the paths.
 */
export interface PagePaths {}

/**
 * The page params of the pages that list approvals, orders or applications. The keys are the names with which
 * `openNativePage` opens these pages, such as `orderList`. `declare module` in `src/between-pages` adds the pages.
 */
export interface AppLists {}

/** A connection to a named channel. */
export interface Channel<Message> {
  /**
   * Sends a copy of `value` to all other connections to the channel, even those of the same page. The copy is made with
   * JSON: a date becomes a text, and fields that are undefined are missing.
   */
  post(value: Message): void
  /**
   * Sets the handler for messages from other connections. A second call replaces the first handler. Messages without a
   * handler are lost.
   */
  listen(handler: (message: { data: Message }) => void): void
  close(): void
}

export interface HttpRequest {
  method: string
  address: string
  headers?: Record<string, string>
  body?: string | FormData | null
  /**
   * the time in milliseconds after which the request is aborted, by default 15,000. An upload (`body` is a `FormData`)
   * can take longer: it is aborted only if there was no progress for this time.
   */
  timeout?: number
}

export interface HttpResponse {
  /**
   * the HTTP status, or
   * - 0 if nothing was sent, because the phone is offline;
   * - -1 if no response arrived. The server may have processed the request.
   */
  status: number
  ok: boolean
  body: string
}

/** Sample parameters and data, so that the panel can open a page directly. */
export interface SamplePage {
  title: string
  /** the parameters in the page's address, such as `type=travel&me=1` */
  query?: string
  /** sample records that the panel stores before it opens the page, by storage key */
  storage?: Record<string, unknown>
  /** true if no other page opens this page: the panel lists it under 没有入口的页面 */
  isUnreached?: boolean
}

export type PhoneEvent = 'back' | 'approval' | 'msg'

export interface AnimationOptions {
  /**
   * the styles at the end of the animation. In `transform`, the screen is always 750px wide: `translateX(375px)` moves
   * an element by half the screen.
   */
  styles: { transform?: string; opacity?: string | number }
  /** a CSS easing function, "ease" by default */
  timing?: string
  /** the duration in milliseconds. If the user prefers reduced motion, the styles change at once. */
  ms: number
}

interface PickOptions {
  items: string[]
  /** the index of the item that is selected at first, by default 0 */
  index?: number
  /** says what the items are, such as 证件类型: screen readers read it aloud */
  name?: string
}

interface PickDateOptions {
  /** the day that is selected at first. Today if `value` is missing or isn't a day, such as a placeholder. */
  value?: string
  /** the first day that can be picked */
  min?: string
}

export interface Dialogs {
  /**
   * Shows a notice, by default for 2 seconds; a long text stays until it can be read. The notice doesn't block taps, and
   * stays when the page is closed. Shows nothing if `text` is "", null or undefined. A text that is already on the
   * screen isn't shown twice, but its time starts again.
   */
  toast(text: unknown, seconds?: number): void
  /**
   * Shows a message with one button, by default 确定. Resolves when the user has pressed the button, or when the page
   * is closed. Back doesn't close the message.
   */
  alert(options: { message: string; ok?: string }): Promise<void>
  /**
   * Shows a question with two buttons, 确定 and 取消 by default. Resolves to the text of the pressed button, or to ""
   * if the user has gone back or the page has been closed.
   */
  confirm(options: { message: string; ok?: string; cancel?: string }): Promise<string>
  /** Lets the user pick an item. `data` is the item's index. */
  pick(options: PickOptions): Promise<NativeResult<number>>
  /** Lets the user pick a day. All days are "yyyy-MM-dd". */
  pickDate(options?: PickDateOptions): Promise<NativeResult<string>>
  /** Lets the user pick a time. Times are "HH:mm". `value` is selected at first, the current time by default. */
  pickTime(options?: { value?: string }): Promise<NativeResult<string>>
}

export interface Phone extends Dialogs {
  /** the page's full address, such as "file://assets/dist/components/main/search?type=travel" */
  readonly address: string
  /** whether the page is embedded in a tab of another page, which then has the title bar and the Back button */
  readonly embedded: boolean
  readonly environment: Environment
  /**
   * functions that open and close pages. A closed page can still call them in the turn in which it was closed. After
   * that they do nothing.
   */
  readonly navigator: Navigator
  /**
   * texts by key, which all pages share and which are kept after a restart. Each call takes effect at once, even before
   * its promise resolves.
   */
  readonly storage: Storage
  /**
   * the app's native modules. Their promises never reject: an error becomes the result `{ result: 'failed' }`. The app
   * has some of their functions only on iOS or only on Android. This emulated phone has all of them on both platforms.
   */
  readonly native: Native
  /** Sets the page's name, which screen readers read aloud and the window's title shows. */
  setTitle(title: string): void
  /** Runs `handler` each time the page comes into view: when it opens, when the user comes back or selects its tab. */
  onAppear(handler: () => void): void
  /** Runs `handler` each time another page or tab hides the page, but not when the page is closed. */
  onDisappear(handler: () => void): void
  /** Opens a channel to other pages. The channel is closed together with the page or widget that opened it. */
  channel<Name extends keyof Messages & string>(name: Name): Channel<Messages[Name]>
  /**
   * Runs `handler` each time one of these events happens:
   * - 'back': the user goes back. The page doesn't close by itself: `handler` has to close it.
   * - 'approval': there is new approval work.
   * - 'msg': there is a new message.
   *
   * 'approval' and 'msg' also reach pages that are hidden.
   */
  on(event: PhoneEvent, handler: () => void): void
  /**
   * Makes Back call `close` instead of closing the page or running its 'back' handlers. Call `closeOnBack` when a sheet
   * opens over the page, and the returned function when the sheet has closed.
   */
  closeOnBack(close: () => void): () => void
  /**
   * Marks the page as busy until the returned function is called, and shows `text` meanwhile. Use `useBusy`, which does
   * this until a promise settles.
   */
  markBusy(work: BusyMark['work'], text: string): () => void
  /** Sends a request and resolves to the response. Never rejects: without a response, `status` is 0 or -1. */
  http(request: HttpRequest): Promise<HttpResponse>
  /**
   * Copies a text to the clipboard. Resolves to false if that fails, for example because the browser doesn't allow it.
   */
  clipboard(text: string): Promise<boolean>
  /**
   * Runs `handler` once after `ms` milliseconds, unless the page or widget has been closed. Returns an id for `stop`.
   */
  after(ms: number, handler: () => void): number
  /**
   * Runs `handler` every `ms` milliseconds until the page or widget is closed. Timers don't run while the phone sleeps,
   * so `handler` also runs when the phone wakes up or the user comes back from another app. Returns an id for `stop`.
   */
  every(ms: number, handler: () => void): number
  /** Stops a timer that was started with `after` or `every`. */
  stop(id: number | undefined): void
  log(text: string): void
  /**
   * Animates an element from its current styles to `styles`. The element then keeps these styles. Resolves when the
   * animation has ended.
   */
  animate(element: Element | null | undefined, options: AnimationOptions): Promise<void>
  /** Scrolls the `Scroller` that contains an element until the element is at the top. There is no animation. */
  scrollTo(element: Element | null | undefined): void
  /**
   * Runs `run` at the end of the current turn (see `turns.ts`). `run` can open another page, even if this page has been
   * closed since the call.
   */
  afterTurn(run: () => void): void
  /** Returns false once the page has been closed. */
  alive(): boolean
  /**
   * Returns the path of the page that this page opened last, such as "components/main/search", or "" if there is none.
   * Also returns "" if the tab host or another tab has opened a page since.
   */
  lastOpened(): keyof PagePaths | ''
  /**
   * Returns an object that the page and all its widgets share: `phone.perPage(createServices)`. The first call creates
   * the object. Later calls with the same function return that object, so don't pass an inline function.
   */
  perPage<T>(make: (phone: Phone) => T): T
}
