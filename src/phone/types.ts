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

/**
 * Opens and closes pages. A closed page can still call these functions in the turn in which it was closed. After that
 * they do nothing.
 */
export interface Navigator {
  /**
   * Opens a page on top of the page stack. `address` is a path with parameters, such as
   * "components/main/search?type=travel", or a full address. The page slides in unless `animated` is "false". The
   * option `push` has no effect.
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
   * Closes all pages above home, except pages that were opened in the current turn. So a page can first open the next
   * page and then close all others.
   */
  finishAll(): void
  /**
   * Call this function when the home page has loaded the user's data. If the page from the browser's address
   * (`?page=…`) was waiting for the data, it opens now, unless the user has opened another page meanwhile.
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
   * Removes all stored texts except those under `keys`.
   *
   * When another user has just signed in, keep `token` and then overwrite it with the new session token: removing it
   * would tell other windows that the session has ended. Don't keep `token` at any other time.
   */
  keepOnly(keys: string[]): Promise<{ result: 'success' }>
}

/**
 * The type of the messages on each channel, by the channel's name. `declare module` in `src/shared/tables` adds the
 * channels.
 */
export interface Messages {}

/**
 * An interface whose keys are the paths of all pages, such as "components/main/search". `declare module` in
 * `src/shared/tables` adds the paths.
 */
export interface PagePaths {}

/**
 * The page params of the pages that list approvals, orders or applications. The keys are the names with which
 * `openNativePage` opens these pages, such as `orderList`. `declare module` in `src/shared/tables` adds the pages.
 */
export interface AppLists {}

/** A connection to a named channel. It receives the messages that others post to the channel, but not its own. */
export interface Channel<Message> {
  /** Sends a copy of `value`. The copy is made with JSON, so a date becomes a text. */
  post(value: Message): void
  /** Sets the handler for messages. A second call replaces the first handler. Messages without a handler are lost. */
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
  ms: number
}

export interface Dialogs {
  /**
   * Shows a notice, by default for 2 seconds. The notice doesn't block taps, and stays when the page is closed. An
   * empty text shows nothing. A text that is already on the screen isn't shown twice, but stays for longer.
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
  /**
   * Lets the user pick an item and resolves to its index. The item at `index` is selected at first, by default the
   * first item. `name` says what the items are, such as 证件类型: screen readers read it aloud.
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
  /** True if the page is embedded in a tab of another page, which then has the title bar and the Back button. */
  readonly embedded: boolean
  readonly environment: Environment
  readonly navigator: Navigator
  readonly storage: Storage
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
   */
  on(event: PhoneEvent, handler: () => void): void
  /**
   * Makes Back call `close` instead of closing the page or running its 'back' handlers. Call `closeOnBack` when a sheet
   * opens over the page, and the returned function when the sheet has closed.
   */
  closeOnBack(close: () => void): () => void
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
  /** Scrolls the list that contains an element until the element is at the top. There is no animation. */
  scrollTo(element: Element | null | undefined): void
  /**
   * Runs `run` at the end of the current turn (see `turns.ts`). `run` can open another page, even if this page has been
   * closed since the call.
   */
  afterTurn(run: () => void): void
  /** Returns false once the page has been closed. */
  alive(): boolean
  /**
   * Loads the code of a page, so that the page can open without a delay. Resolves to true when the code has been
   * loaded, and to false if that fails or takes more than 15 seconds. If the code is missing because the server has a
   * newer release, asks the user to reload the client.
   */
  prepare(path: keyof PagePaths): Promise<boolean>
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
