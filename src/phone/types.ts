// The interface of the phone, as pages see it. The files beside this one implement it.
import type { Native } from './native'
import type { Release } from './release'

/** The result of a native function. Only "success" comes with `data`; "cancel" means that the user has cancelled. */
export type NativeResult<T> =
  { result: 'success'; data: T } | { result: 'failed' | 'cancel'; data?: undefined }

export interface Environment {
  readonly platform: 'android' | 'iOS'
  readonly release: Release
  /** "Morva" for the edition Morva; any other name means the edition voyo */
  readonly appName: string
  readonly appVersion: string
  readonly osVersion: string
  readonly buildVersion: string
  readonly debug: boolean
  readonly deviceWidth: number
  readonly deviceHeight: number
}

export interface Navigator {
  /** Opens a new page on top of the stack. The page slides in unless `animated` is "false". */
  push(options: { address: string; animated?: string; push?: string }): void
  /**
   * Closes the calling page, even if other pages are on top of it. An embedded page closes together with its host. A
   * second call does nothing.
   */
  pop(options?: { animated?: string; address?: string }): void
  /** The same as `pop`: closes the calling page. */
  close(options?: { animated?: string }): void
  /**
   * Closes all pages above home. Pages that were opened in the same turn stay open, so a page can first open the next
   * page and then close all others.
   */
  finishAll(): void
  /**
   * Opens the page from the browser's address (`?page=…`), if that page had to wait until the user was signed in or the
   * user's data was stored. The home page calls this function when it has stored the data. Does nothing if another page
   * is on top by then.
   */
  openRequestedPage(): void
}

export interface Storage {
  /** Resolves to the text that is stored under `key`, which may be "". The `result` is "failed" if there is none. */
  read(key: string): Promise<NativeResult<string>>
  /**
   * Stores `value` as text: convert objects to JSON first. For null and undefined it stores nothing, an older text
   * stays, and the `result` is "failed".
   */
  write(key: string, value: unknown): Promise<{ result: 'success' | 'failed' }>
  remove(key: string): Promise<{ result: 'success' }>
  /**
   * Removes all stored texts except those under `keys`. After the sign-in of another user, also pass the key of the
   * session's token (`token`): the old token then stays until the caller stores the new one. Otherwise don't pass it.
   */
  keepOnly(keys: string[]): Promise<{ result: 'success' }>
}

/**
 * The type of the messages on each channel, by the channel's name. `src/shared/tables` adds the channels, by
 * `declare module '@/phone/types'`.
 */
export interface Messages {}

/**
 * Has a member for each page, named by the page's path, such as "components/main/search". `src/shared/tables` adds
 * them.
 */
export interface PagePaths {}

/**
 * The parameters of the app's own lists (approvals, orders and applications), by the list's name. `src/shared/tables`
 * adds them.
 */
export interface AppLists {}

/** A connection to a named channel. It receives the messages that others post to the channel, but not its own. */
export interface Channel<Message> {
  post(value: Message): void
  /** Sets the handler for messages. A second call replaces it. */
  listen(handler: (message: { data: Message }) => void): void
  close(): void
}

export interface HttpRequest {
  method: string
  address: string
  headers?: Record<string, string>
  body?: string | FormData | null
  /**
   * The maximum time in milliseconds until the whole response has arrived, 15,000 by default. If the body contains
   * files, the maximum time without any progress.
   */
  timeout?: number
}

/**
 * The response to a request. `status` is -1 if no response arrived, and 0 if nothing was sent because the phone is
 * offline.
 */
export interface HttpResponse {
  status: number
  ok: boolean
  body: string
}

/** Sample parameters and data, so that the panel can open a page directly. */
export interface SamplePage {
  title: string
  /** the parameters in the page's address, such as `type=travel&me=1` */
  query?: string
  /** the records that the page reads from the storage, by key; normally another page has stored them */
  storage?: Record<string, unknown>
  /** true if no other page opens this page: the panel lists it under 没有入口的页面 */
  isUnreached?: boolean
}

export type PhoneEvent = 'back' | 'approval' | 'msg'

export interface AnimationOptions {
  /**
   * the styles at the end of the animation; lengths in `transform` are in px of a screen that is 750px wide, as in
   * stylesheets
   */
  styles: { transform?: string; opacity?: string | number }
  /** a CSS easing function, "ease" by default */
  timing?: string
  ms: number
}

export interface Dialogs {
  /**
   * Shows a notice, for 2 seconds by default. It doesn't block taps, and stays when the page is closed. An empty text
   * shows nothing; a text that is already on the screen is shown for longer.
   */
  toast(text: unknown, seconds?: number): void
  /** Shows a message with one button. Resolves when the user has pressed the button: Back doesn't close the message. */
  alert(options: { message: string; ok?: string }): Promise<void>
  /**
   * Shows a question with two buttons, 确定 and 取消 by default. Resolves to the text of the pressed button, or to "" if
   * the user has gone back or the page has been closed.
   */
  confirm(options: { message: string; ok?: string; cancel?: string }): Promise<string>
  /**
   * Lets the user pick an item and resolves to its index. `index` is selected at first. Screen readers read `name`,
   * which says what the items are, such as 证件类型.
   */
  pick(options: { items: string[]; index?: number; name?: string }): Promise<NativeResult<number>>
  /**
   * Lets the user pick a day. All days are "yyyy-MM-dd". `value` is selected at first, today by default. Days before
   * `min` can't be picked.
   */
  pickDate(options?: { value?: string; min?: string }): Promise<NativeResult<string>>
  /** Lets the user pick a time. Times are "HH:mm". `value` is selected at first, the current time by default. */
  pickTime(options?: { value?: string }): Promise<NativeResult<string>>
}

export interface Phone extends Dialogs {
  /** The page's full address, such as "file://assets/dist/components/main/search?type=travel". */
  readonly address: string
  /**
   * True if the page is embedded in a tab of another page. The title bar and the Back button belong to that other page.
   */
  readonly embedded: boolean
  readonly environment: Environment
  readonly navigator: Navigator
  readonly storage: Storage
  readonly native: Native
  /** Sets the page's name for screen readers and for the window's title. */
  setTitle(title: string): void
  /** Runs `handler` each time the page comes into view: when it opens, when the user comes back or selects its tab. */
  onAppear(handler: () => void): void
  /** Runs `handler` each time another page or tab hides the page, but not when the page is closed. */
  onDisappear(handler: () => void): void
  /** Opens a channel to other pages. It closes with the page or widget that opened it. */
  channel<Name extends keyof Messages & string>(name: Name): Channel<Messages[Name]>
  /**
   * Runs `handler` each time one of these events happens:
   * - 'back': the user goes back. The page no longer closes by itself then: `handler` has to close it.
   * - 'approval': there is new approval work.
   * - 'msg': there is a new message.
   */
  on(event: PhoneEvent, handler: () => void): void
  /**
   * Call it when a sheet opens over the page. Back then calls `close` instead of closing the page. Call the returned
   * function when the sheet has closed.
   */
  closeOnBack(close: () => void): () => void
  /**
   * Sends a request and resolves to the response. Never rejects: if the phone is offline or no response arrives,
   * `status` says so.
   */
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
   * Runs `handler` every `ms` milliseconds, and each time the phone wakes up, until the page or widget is closed.
   * Returns an id for `stop`.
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
  /** Scrolls the list that contains an element until the element is at the top. There is no animation. */
  scrollTo(element: Element | null | undefined): void
  /**
   * Runs `run` at the end of the current turn (see `turns.ts`). If this page is closed between the call and the end of
   * the turn, `run` can still open other pages.
   */
  afterTurn(run: () => void): void
  /** Returns false once the page has been closed. */
  alive(): boolean
  /**
   * Loads the code of a page before it is opened. Resolves to false if that fails or takes more than 15 seconds. If it
   * fails because the server has a newer release, the user is asked to reload the client.
   */
  prepare(path: keyof PagePaths): Promise<boolean>
  /**
   * Returns the path of the page that this page opened last, for example to check that a page result is meant for this
   * page. Returns "" if this page has opened none, or if another page that is visible together with it, such as its
   * host, has opened a page since then.
   */
  lastOpened(): keyof PagePaths | ''
  /**
   * Returns a value that the page shares with all its widgets. The first call creates the value with `make`. Later
   * calls return the same value if they pass the same function.
   */
  perPage<T>(make: (phone: Phone) => T): T
}
