// Opening and closing pages, and what is handed over between them.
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
} from '../tables'
import type { ParamValue } from '../tables/page-params'

const quoted = new Set<string>(quotedTexts)
/** What is kept under a key. */
const textOf = (key: string, record: unknown) =>
  typeof record === 'string' && !quoted.has(key) ? record : JSON.stringify(record)

/** Where the addresses of all pages begin on this phone, known from the address of any page. */
const baseOf = (address: string): string =>
  /^file:\/\/\/[^?]*bundlejs\//.exec(address)?.[0] ?? 'file://assets/dist/'

/** A query value of an address by its name, in whatever case; a missing one reads as the empty text. */
function readParameter(address: string, key: string): string {
  const found = new RegExp(`(?:^|[?&])${key}=([^&]*)`, 'i').exec(address)?.[1] ?? ''
  const text = found.replace(/\+/g, ' ')
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The only place where a page's address is written: every value in it is encoded. */
function write(path: PagePath, parameters: object = {}): string {
  const query = Object.entries(parameters)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(value as ParamValue)}`)
    .join('&')
  return query ? `${path}?${query}` : path
}
/** The address of a page wherever the pages lie. */
export const addressOf = write as <Path extends PagePath>(...page: LinkTo<Path>) => string

export function createPages(phone: Phone) {
  const { navigator, storage, environment } = phone
  const base = baseOf(phone.address)

  const withBase = (address: string) => (/^\w+:/.test(address) ? address : base + address)

  const pageAddress = (path: PagePath, parameters?: object) => withBase(write(path, parameters))

  const openURL = (address: string) => navigator.push({ address: withBase(address), animated: 'true' })
  let opening: Promise<boolean> | undefined
  const popAll = () => navigator.finishAll()

  return {
    getUrlParam: (key: ParameterName) => readParameter(phone.address, key),
    pageAddress: pageAddress as typeof addressOf,
    openURL,
    /** Opens a page by its path. */
    open: <Path extends PagePath>(...[path, parameters]: LinkTo<Path>) =>
      openURL(pageAddress(path, parameters)),
    follow: ([path, parameters]: PageLink) => openURL(pageAddress(path, parameters)),
    /**
     * Writes a record for the next page and opens it once the record is there. Whoever taps again meanwhile gets that
     * page, and none besides.
     */
    openWith<Key extends string, Path extends PagePath>(
      key: StorageKey<Key>,
      record: RecordOf<Key>,
      ...[path, parameters]: LinkTo<Path>
    ): Promise<boolean> {
      const open = async () => {
        const { result } = await storage.write(key, textOf(key, record))
        if (result === 'success') openURL(pageAddress(path, parameters))
        return result === 'success'
      }
      return (opening ??= open().finally(() => (opening = undefined)))
    },
    pop: () => navigator.pop({ animated: 'true' }),
    popNoAnim: () => navigator.pop({ animated: 'false' }),
    finish: popAll,
    popAll,
    close: () => navigator.close({ animated: 'true' }),
    /** Back to the sign-in page, whatever is open. Who signs in there begins at home. */
    closeAll() {
      popAll()
      openURL(pageAddress('login-mv'))
    },
    toast(message: unknown) {
      if (environment.platform === 'android') phone.native.wxtoast.isNotificationEnabled(message)
      else phone.toast(message, 2)
    },
    /** A question of yes or no; who goes back says no. */
    confirm: async (message: string, ok = '确定', cancel = '取消'): Promise<boolean> =>
      (await phone.confirm({ message, ok, cancel })) === ok,
    /** The text under a storage key; undefined when it was never written. */
    async readText<Key extends TextKey>(key: Key): Promise<Stored[Key] | undefined> {
      return (await storage.read(key)).data as Stored[Key] | undefined
    },
    /** The record under a storage key; undefined when there is none or it can't be read. */
    async read<Key extends string>(key: RecordKey<Key>): Promise<RecordOf<Key> | undefined> {
      const { data } = await storage.read(key)
      try {
        return data ? (JSON.parse(data) as RecordOf<Key>) : undefined
      } catch {
        return undefined
      }
    },
    /** Keeps a record or a text; true once it is there. */
    async write<Key extends string>(key: StorageKey<Key>, record: RecordOf<Key>): Promise<boolean> {
      return (await storage.write(key, textOf(key, record))).result === 'success'
    },
    remove: <Key extends string>(key: StorageKey<Key>) => storage.remove(key),
    /**
     * Leaves nothing of the last user behind, at a sign-out or when somebody else signs in; he replaces the `token`
     * himself. The code tables belong to nobody; the mobile number stays for the next sign-in.
     */
    forgetUser: (...session: 'token'[]) =>
      storage.keepOnly(['loginNo', 'loginParams', 'code', ...session] satisfies (keyof Stored)[]),

    // No page calls these.
    getBaseUrl: () => base,
    getBaseBundle: () => base,
    push: (address: string) => navigator.push({ address: withBase(address), animated: 'true', push: 'true' }),
    popNoAnimated() {
      navigator.pop({ animated: 'true' })
      navigator.pop({ animated: 'true' })
    },
    closeLogin: (address: string) => navigator.pop({ address, animated: 'true' }),
  }
}
