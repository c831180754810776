// What a page may ask of the phone. The parts behind it are made in the files beside this one.
import type { Native } from './native'
import type { Release } from './release'

/** Answers "success" with what was asked for; anything else means it was refused, failed or cancelled. */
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
  /** Opens a new page on top of the stack. Only `animated` "false" means no animation. */
  push(options: { address: string; animated?: string; push?: string }): void
  /** Closes the page that calls, wherever it lies; a second call does nothing. */
  pop(options?: { animated?: string; address?: string }): void
  close(options?: { animated?: string }): void
  /** Closes all pages except home, what lies beneath it, and pages pushed in the same turn. */
  finishAll(): void
  /**
   * To be called by the page that a user lands on, once it has stored who he is: opens the page that he had asked
   * for by its address before he signed in.
   */
  openRequestedPage(): void
}

export interface Storage {
  /** Answers "failed" for a key that was never written; the empty text is a value. */
  read(key: string): Promise<NativeResult<string>>
  write(key: string, value: unknown): Promise<{ result: 'success' | 'failed' }>
  remove(key: string): Promise<{ result: 'success' }>
  /** Removes everything but these keys. */
  keepOnly(keys: string[]): Promise<{ result: 'success' }>
}

/**
 * What is posted on each channel, by the channel's name. The phone knows none: whoever speaks there adds his
 * own with `declare module '@/phone/types'`.
 */
export interface Messages {}

/** The pages by their path, added in the same way. */
export interface PagePaths {}

/** What each of the app's own lists is opened with, by its name. Whoever has their pages adds them in the same way. */
export interface AppLists {}

/** One object on a named channel. It hears every post of that name but its own. */
export interface Channel<Message> {
  post(value: Message): void
  /** One handler an object: listening again replaces it. */
  listen(handler: (message: { data: Message }) => void): void
  close(): void
}

export interface HttpRequest {
  method: string
  address: string
  headers?: Record<string, string>
  body?: string | FormData | null
  /** milliseconds; covers the body too. With files it begins anew whenever something has moved. */
  timeout?: number
}

/** `status` is -1 when no answer came, and 0 when nothing was sent: the phone has no line. */
export interface HttpResponse {
  status: number
  ok: boolean
  body: string
}

/** How a page can be opened by itself, with something to show. */
export interface SamplePage {
  title: string
  /** the parameters of its address */
  query?: string
  /** what other pages write for it, by storage key */
  storage?: Record<string, unknown>
  /** no other page leads there */
  isUnreached?: boolean
}

export type PhoneEvent = 'back' | 'approval' | 'msg'

export interface AnimationOptions {
  styles: { transform?: string; opacity?: string | number }
  timing?: string
  ms: number
}

export interface Dialogs {
  /** Never takes taps; a text already on screen is not added again; no text shows nothing. */
  toast(text: unknown, seconds?: number): void
  alert(options: { message: string; ok?: string }): Promise<void>
  /** Answers the title of the button pressed, or "" when the user went back: then nothing is decided. */
  confirm(options: { message: string; ok?: string; cancel?: string }): Promise<string>
  /** `name` says what is chosen, to whoever only hears it. */
  pick(options: { items: string[]; index?: number; name?: string }): Promise<NativeResult<number>>
  /** yyyy-MM-dd */
  pickDate(options?: { value?: string; min?: string }): Promise<NativeResult<string>>
  /** HH:mm */
  pickTime(options?: { value?: string }): Promise<NativeResult<string>>
}

export interface Phone extends Dialogs {
  /** The page's own address with its query. */
  readonly address: string
  /** It stands in a tab of another page, which has the title and the way back. */
  readonly embedded: boolean
  readonly environment: Environment
  readonly navigator: Navigator
  readonly storage: Storage
  readonly native: Native
  /** What the page is called by ear and in the window's title. */
  setTitle(title: string): void
  onAppear(handler: () => void): void
  onDisappear(handler: () => void): void
  channel<Name extends keyof Messages & string>(name: Name): Channel<Messages[Name]>
  on(event: PhoneEvent, handler: () => void): void
  /** Something of the page's own lies over it: until the answer is called, Back closes that and not the page. */
  closeOnBack(close: () => void): () => void
  /** Exactly one answer, whatever the network does. */
  http(request: HttpRequest): Promise<HttpResponse>
  /** Answers whether the text was copied: a browser may refuse it. */
  clipboard(text: string): Promise<boolean>
  /** Timers end with the page or widget that started them. */
  after(ms: number, handler: () => void): number
  every(ms: number, handler: () => void): number
  stop(id: number | undefined): void
  log(text: string): void
  animate(element: Element | null | undefined, movement: AnimationOptions): Promise<void>
  /** Brings the element's top to the top of its list at once. */
  scrollTo(element: Element | null | undefined): void
  /** Runs when the running turn is over. A page that is closed in it can still do what it likes there. */
  afterTurn(run: () => void): void
  /** False once the page has been closed. */
  alive(): boolean
  /** Fetches the code of a page that will be opened; false when it can't be had. */
  prepare(path: keyof PagePaths): Promise<boolean>
  /** The path of the page that this page, or a widget in it, opened last; "" before that. */
  lastOpened(): keyof PagePaths | ''
  /** One thing of a kind for this page instance: made at the first call, shared by the page and its widgets. */
  perPage<T>(make: (phone: Phone) => T): T
}
