// The interface of the phone, as pages see it. The files beside this one implement it.
import type { Native } from './native'
import type { Release } from './release'

/** The result of a native call. `data` is there only on "success"; "cancel" means that the user cancelled. */
export type NativeResult<T> =
  { result: 'success'; data: T } | { result: 'failed' | 'cancel'; data?: undefined }

export interface Environment {
  readonly platform: 'android' | 'iOS'
  readonly release: Release
  /** "Morva" is the first edition, any other name the second */
  readonly appName: string
  readonly appVersion: string
  readonly osVersion: string
  readonly buildVersion: string
  readonly debug: boolean
  readonly deviceWidth: number
  readonly deviceHeight: number
}

export interface Navigator {
  /** Opens a new page on top of the stack. It moves in unless `animated` is "false". */
  push(options: { address: string; animated?: string; push?: string }): void
  /** Closes the calling page, wherever it is in the stack. A second call does nothing. */
  pop(options?: { animated?: string; address?: string }): void
  /** Does the same as `pop`. */
  close(options?: { animated?: string }): void
  /** Closes all pages except home, the pages below it, and pages that were opened in the same turn. */
  finishAll(): void
  /**
   * Opens the page that the browser's address requested, if it had to wait for the sign-in or for the user's data. The
   * user's first page calls it when it has stored that data. Does nothing if another page is on top by then.
   */
  openRequestedPage(): void
}

export interface Storage {
  /** Returns "failed" for a key that was never written. The empty text is a value. */
  read(key: string): Promise<NativeResult<string>>
  /** Stores `value` as text. Returns "failed" for null and undefined, and stores nothing then. */
  write(key: string, value: unknown): Promise<{ result: 'success' | 'failed' }>
  remove(key: string): Promise<{ result: 'success' }>
  /**
   * Removes everything except these keys. Keeping the session's key means that another user is signing in: the caller
   * then stores the new session.
   */
  keepOnly(keys: string[]): Promise<{ result: 'success' }>
}

/**
 * The type of the messages on each channel, by the channel's name. Add channels with `declare module '@/phone/types'`.
 */
export interface Messages {}

/** The pages, by path. Add them like the channels in `Messages`. */
export interface PagePaths {}

/** The parameters of each of the app's own lists, by the list's name. Add them like the channels in `Messages`. */
export interface AppLists {}

/** An object on a named channel. It receives every message on that channel except its own. */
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
  /** milliseconds until the whole response has arrived, 15,000 by default; with files, milliseconds without progress */
  timeout?: number
}

/** `status` is -1 if there was no response, and 0 if nothing was sent because the phone is offline. */
export interface HttpResponse {
  status: number
  ok: boolean
  body: string
}

/** Sample parameters and data, with which the panel opens a page by itself. */
export interface SamplePage {
  title: string
  /** the parameters of its address */
  query?: string
  /** records that other pages would have stored for it, by storage key */
  storage?: Record<string, unknown>
  /** no other page opens it */
  isUnreached?: boolean
}

export type PhoneEvent = 'back' | 'approval' | 'msg'

export interface AnimationOptions {
  /** px in `transform` are units of a screen 750 wide */
  styles: { transform?: string; opacity?: string | number }
  /** a CSS easing, "ease" by default */
  timing?: string
  ms: number
}

export interface Dialogs {
  /**
   * Shows a notice, for 2 seconds by default. It doesn't block taps, and stays when the page is closed. An empty text
   * shows nothing; a text that is already on the screen is shown for longer.
   */
  toast(text: unknown, seconds?: number): void
  /** Shows a message with one button and resolves when that is pressed. Back doesn't close the message. */
  alert(options: { message: string; ok?: string }): Promise<void>
  /** Asks a question. Returns the title of the pressed button, or "" if the user went back and decided nothing. */
  confirm(options: { message: string; ok?: string; cancel?: string }): Promise<string>
  /** Lets the user pick an item and returns its index. `name` says what the items are, for screen readers. */
  pick(options: { items: string[]; index?: number; name?: string }): Promise<NativeResult<number>>
  /** Lets the user pick a day, from `min` on. All days are "yyyy-MM-dd". */
  pickDate(options?: { value?: string; min?: string }): Promise<NativeResult<string>>
  /** Lets the user pick a time. Times are "HH:mm". */
  pickTime(options?: { value?: string }): Promise<NativeResult<string>>
}

export interface Phone extends Dialogs {
  /** The page's own address with its query. */
  readonly address: string
  /** True if the page is shown in a tab of another page, which has the title bar and the Back button. */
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
   * Runs `handler` when the user goes back ('back': the page then has to close itself), when there is new approval work
   * ('approval') or a new message ('msg').
   */
  on(event: PhoneEvent, handler: () => void): void
  /**
   * Call it when a sheet opens over the page. Back then calls `close` instead of closing the page, until the returned
   * function is called.
   */
  closeOnBack(close: () => void): () => void
  /** Sends a request. Always resolves, whatever the network does, with exactly one response. */
  http(request: HttpRequest): Promise<HttpResponse>
  /** Copies a text. Returns false if the browser refused it. */
  clipboard(text: string): Promise<boolean>
  /**
   * Runs `handler` once after `ms` milliseconds, unless the page or widget has been closed. Returns an id for `stop`.
   */
  after(ms: number, handler: () => void): number
  /**
   * Runs `handler` every `ms` milliseconds, and when the phone wakes up, until the page or widget is closed. Returns
   * an id for `stop`.
   */
  every(ms: number, handler: () => void): number
  /** Stops a timer of `after` or `every`. */
  stop(id: number | undefined): void
  log(text: string): void
  /** Animates an element's styles and keeps their final values. Resolves when the animation has ended. */
  animate(element: Element | null | undefined, options: AnimationOptions): Promise<void>
  /** Scrolls an element to the top of its list, without an animation. */
  scrollTo(element: Element | null | undefined): void
  /**
   * Runs `run` when the current turn is over (see `turns.ts`). If the page is closed later in this turn, it can still
   * open other pages in `run`.
   */
  afterTurn(run: () => void): void
  /** False once the page has been closed. */
  alive(): boolean
  /** Loads the code of a page before it is opened. Returns false if that fails or takes more than 15 seconds. */
  prepare(path: keyof PagePaths): Promise<boolean>
  /** Returns the path of the page that this page, or a widget in it, opened last; "" before that. */
  lastOpened(): keyof PagePaths | ''
  /**
   * Returns what `make` returned at the first call on this page: the page and its widgets share one value. Pass the
   * same function each time.
   */
  perPage<T>(make: (phone: Phone) => T): T
}
