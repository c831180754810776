// Opening and closing pages, the records that pages store for each other, toasts and confirmations.
import type { Phone } from '@/phone'
import {
  quotedTexts,
  type LinkTo,
  type PageLink,
  type PagePath,
  type ParameterName,
  type RecordKey,
  type RecordOf,
  type StorageKey,
  type Stored,
  type TextKey,
} from '@/between-pages'
import type { ParamValue } from '@/between-pages/page-params'
import { passedRecords, type PassedKey, type PassedRecord } from '@/between-pages/passed-records'

const quotedKeys = new Set<string>(quotedTexts)
const toStoredText = (key: string, record: unknown) =>
  typeof record === 'string' && !quotedKeys.has(key) ? record : JSON.stringify(record)

/** Returns the folder that contains all pages, such as "file://assets/dist/". `address` is the address of any page. */
const baseOf = (address: string): string =>
  /^file:\/\/\/[^?]*bundlejs\//.exec(address)?.[0] ?? 'file://assets/dist/'

/** Returns a stored record, undefined if there is none or if it can't be parsed. */
function parseRecord(stored: string | undefined): unknown {
  try {
    return stored && JSON.parse(stored)
  } catch {
    return undefined
  }
}

/** Returns a parameter of an address, "" if it is missing. Ignores upper and lower case in the parameter's name. */
function readParameter(address: string, key: string): string {
  const encoded = new RegExp(`(?:^|[?&])${key}=([^&]*)`, 'i').exec(address)?.[1] ?? ''
  const text = encoded.replace(/\+/g, ' ')
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Returns the address of a page. Every address is built here, so that all values are encoded. */
function buildAddress(path: PagePath, parameters: object = {}): string {
  const query = Object.entries(parameters)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(value as ParamValue)}`)
    .join('&')
  return query ? `${path}?${query}` : path
}
/**
 * Returns the address of a page, such as "components/order/order-detail?no=F1". It is relative to the folder that
 * contains all pages.
 */
export const addressOf = buildAddress as <Path extends PagePath>(...page: LinkTo<Path>) => string

/** Creates the functions of `utils` for pages, the storage, toasts and confirmations. */
export function createPages(phone: Phone) {
  const { navigator, storage, environment } = phone
  const base = baseOf(phone.address)

  const withBase = (address: string) => (/^\w+:/.test(address) ? address : base + address)

  const pageAddress = (path: PagePath, parameters?: object) => withBase(buildAddress(path, parameters))

  const openURL = (address: string) => navigator.push({ address: withBase(address), animated: 'true' })
  let opening: Promise<boolean> | undefined
  const pop = () => navigator.pop({ animated: 'true' })
  const popAll = () => navigator.finishAll()
  const toast = (message: unknown) => {
    if (environment.platform === 'android') phone.native.wxtoast.isNotificationEnabled(message)
    else phone.toast(message, 2)
  }

  /** the storage keys of the records with which this page was opened */
  const received = new Set<PassedKey>()
  /** Returns whether a record has the ids that the page's address names. */
  function isInAddress<Key extends PassedKey>(key: Key, record: RecordOf<Key>): boolean {
    const { ids } = passedRecords[key] as PassedRecord<RecordOf<Key>>
    return Object.entries(ids?.(record) ?? {}).every(([name, id]) => {
      const wanted = readParameter(phone.address, name)
      return !wanted || [id].flat().some((one) => `${one}` === wanted)
    })
  }

  function resetCounters(): void {
    phone.native.activity.setMsg('msg_approval', 0)
    phone.native.activity.setMsg('msg_apply', 0)
  }

  return {
    /** Returns a parameter of this page's address, "" if it is missing. */
    getUrlParam: (key: ParameterName) => readParameter(phone.address, key),
    /** Returns the full address of a page, such as "file://assets/dist/components/order/order-detail?no=F1". */
    pageAddress: pageAddress as typeof addressOf,
    /** Opens a page by its address, for example one from `pageAddress`. */
    openURL,
    /** Opens a page on top of this one: `open('components/order/order-detail', { no })`. */
    open: <Path extends PagePath>(...[path, parameters]: LinkTo<Path>) =>
      openURL(pageAddress(path, parameters)),
    /** Opens a page by its path and parameters in one array: `follow(['components/order/order-detail', { no }])`. */
    follow: ([path, parameters]: PageLink) => openURL(pageAddress(path, parameters)),
    /**
     * Stores a record under a key, then opens the page that reads the record:
     * `openWith('editor', line, 'components/consume/add-consume', { lineId })`. Resolves to false if the record can't be
     * stored: the page doesn't open then. After a double tap, the second call only returns the promise of the first.
     *
     * If the page can't do without the record, add the key to `passedRecords`, and read the record with `receive`.
     */
    openWith<Key extends string, Path extends PagePath>(
      key: StorageKey<Key>,
      record: RecordOf<Key>,
      ...[path, parameters]: LinkTo<Path>
    ): Promise<boolean> {
      const open = async () => {
        const { result } = await storage.write(key, toStoredText(key, record))
        if (result === 'success') openURL(pageAddress(path, parameters))
        return result === 'success'
      }
      return (opening ??= open().finally(() => (opening = undefined)))
    },
    /** Closes this page. */
    pop,
    /** Closes this page without an animation. */
    popNoAnim: () => navigator.pop({ animated: 'false' }),
    /** The same as `popAll`. */
    finish: popAll,
    /**
     * Closes this page and all pages between it and home. So a page can open the next page, and then close all others.
     */
    popAll,
    /** The same as `pop`: closes this page. */
    close: () => navigator.close({ animated: 'true' }),
    /** Closes all pages and opens the sign-in page. After the sign-in, the home page opens. */
    closeAll() {
      popAll()
      openURL(pageAddress('login-mv'))
    },
    /** Shows a toast; does nothing without a message. */
    toast,
    /**
     * Shows a question with two buttons. Resolves to true if the user taps `ok`, to false for `cancel` and for the Back
     * button.
     */
    confirm: async (message: string, ok = '确定', cancel = '取消'): Promise<boolean> =>
      (await phone.confirm({ message, ok, cancel })) === ok,
    /** Resolves to the text that is stored under a key, undefined if there is none. */
    async readText<Key extends TextKey>(key: Key): Promise<Stored[Key] | undefined> {
      return (await storage.read(key)).data as Stored[Key] | undefined
    },
    /** Resolves to the record that is stored under a key, undefined if there is none or if it can't be parsed. */
    async read<Key extends string>(key: RecordKey<Key>): Promise<RecordOf<Key> | undefined> {
      return parseRecord((await storage.read(key)).data) as RecordOf<Key> | undefined
    },
    /**
     * Resolves to the record with which this page was opened: see `passedRecords`. If the record isn't stored any more,
     * or if the page's address names another one, resolves to the result of `load`. Without `load`, tells the user,
     * closes the page and resolves to undefined.
     */
    async receive<Key extends PassedKey>(
      key: Key,
      load?: () => Promise<RecordOf<Key> | undefined>,
    ): Promise<RecordOf<Key> | undefined> {
      const record = parseRecord((await storage.read(key)).data) as RecordOf<Key> | undefined
      if (record && isInAddress(key, record)) {
        received.add(key)
        return record
      }
      if (load) return load()
      toast(`${passedRecords[key].name}加载失败，请重新打开`)
      pop()
      return undefined
    },
    /**
     * Deletes the records that this page has received, because they are outdated once the server has changed them. A
     * reload doesn't open the page again.
     */
    forgetReceived(): void {
      if (received.size) navigator.forgetAddress()
      for (const key of received) void storage.remove(key)
    },
    /** Stores a record or a text. Resolves to false if that has failed. */
    async write<Key extends string>(key: StorageKey<Key>, record: RecordOf<Key>): Promise<boolean> {
      return (await storage.write(key, toStoredText(key, record))).result === 'success'
    },
    /** Deletes the record or text that is stored under a key. */
    remove: <Key extends string>(key: StorageKey<Key>) => storage.remove(key),
    /** Resets the phone's counters of notifications: about new approval work, and about new messages. */
    resetCounters,
    /**
     * Removes the last user's data from the phone, except the code tables and the mobile number for the next sign-in.
     * Also resets the counters of notifications and the number on the app's icon.
     *
     * When another user has signed in, call `forgetUser('token')` and then store the new token. The old token is kept
     * until then: without a token, other windows would report that the session has ended.
     */
    forgetUser(...alsoKept: 'token'[]) {
      resetCounters()
      phone.native.activity.setBadge(0)
      return storage.keepOnly(['loginNo', 'loginParams', 'code', ...alsoKept] satisfies (keyof Stored)[])
    },

    // No page calls the functions below.
    /** Returns the folder that contains all pages, such as "file://assets/dist/". */
    getBaseUrl: () => base,
    /** The same as `getBaseUrl`. */
    getBaseBundle: () => base,
    /** The same as `openURL`: opens a page by its address. */
    push: (address: string) => navigator.push({ address: withBase(address), animated: 'true', push: 'true' }),
    /** Despite its name, the same as `pop`: closes this page with an animation. */
    popNoAnimated() {
      navigator.pop({ animated: 'true' })
      navigator.pop({ animated: 'true' })
    },
    /** The same as `pop`: closes this page. `address` has no effect. */
    closeLogin: (address: string) => navigator.pop({ address, animated: 'true' }),
  }
}
