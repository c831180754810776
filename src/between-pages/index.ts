// The names and types of what pages share: stored records, channel messages and page parameters. A misspelt name fails
// the type check.
import type { ApprovalChannels, ApprovalPages, ApprovalStorage } from './approvals'
import type { ClaimChannels, ClaimPages, ClaimStorage } from './claims'
import type { ConsumptionChannels, ConsumptionPages, ConsumptionStorage } from './consumption'
import type { FlightChannels, FlightPages, FlightStorage } from './flights'
import type { HomeChannels, HomePages, HomeStorage } from './home'
import type { HotelChannels, HotelPages, HotelStorage } from './hotels'
import type { InvoicePages, InvoiceStorage } from './invoices'
import type { LoanChannels, LoanPages, LoanStorage } from './loans'
import type { PassedKey } from './passed-records'
import type { PeopleChannels, PeoplePages, PeopleStorage } from './people'
import type { PersonalChannels, PersonalPages, PersonalStorage } from './personal'
import { sentKeys, type SendingChannels, type SendingStorage } from './sending'
import type { ServiceChannels, ServicePages, ServiceStorage } from './services'
import type { TripChannels, TripPages, TripStorage } from './trips'

/** The data in the phone's storage, by storage key. Leaves out keys built at runtime, such as `accounting.PROJECT`. */
export interface Stored
  extends
    ApprovalStorage,
    ClaimStorage,
    ConsumptionStorage,
    FlightStorage,
    HomeStorage,
    HotelStorage,
    InvoiceStorage,
    LoanStorage,
    PeopleStorage,
    PersonalStorage,
    SendingStorage,
    ServiceStorage,
    TripStorage {}

/**
 * Raise the version if pages can't handle the records that an earlier release has stored. The client then deletes them,
 * except the keys in `lasting`: the session, the sign-in page's data and the pending submissions.
 */
export const storageVersion = {
  version: '2',
  lasting: ['token', 'loginNo', 'loginParams', ...Object.values(sentKeys)] satisfies (keyof Stored)[],
}

/** Page parameters, by the path of the page. */
export interface Pages
  extends
    ApprovalPages,
    ClaimPages,
    ConsumptionPages,
    FlightPages,
    HomePages,
    HotelPages,
    InvoicePages,
    LoanPages,
    PeoplePages,
    PersonalPages,
    ServicePages,
    TripPages {
  'components/gallery': Record<never, never>
}

declare module '@/phone/types' {
  interface Messages
    extends
      ApprovalChannels,
      ClaimChannels,
      ConsumptionChannels,
      FlightChannels,
      HomeChannels,
      HotelChannels,
      LoanChannels,
      PeopleChannels,
      PersonalChannels,
      SendingChannels,
      ServiceChannels,
      TripChannels {}

  interface PagePaths extends Record<PagePath, unknown> {}

  interface AppLists {
    approval: Pages['components/approval/approval-main']
    orderList: Pages['components/personal/order/order-main']
    applyList: Pages['components/main/search']
  }
}

export type PagePath = keyof Pages
type ParameterOf<Page> = Page extends unknown ? keyof Page : never
/** A parameter name that at least one page uses, such as "no". */
export type ParameterName = ParameterOf<Pages[PagePath]> & string

/**
 * The parameters with which a page is opened. Passing `""` for an optional one has the same effect as leaving it out.
 */
type ParamsToOpen<Page> = {
  [Name in keyof Page]: Page[Name] | (undefined extends Page[Name] ? '' : never)
}
/** The path and the parameters with which a page is opened. The parameters can be left out if none is required. */
export type LinkTo<Path extends PagePath> =
  Record<never, never> extends Pages[Path]
    ? [path: Path, parameters?: ParamsToOpen<Pages[Path]>]
    : [path: Path, parameters: ParamsToOpen<Pages[Path]>]

/** The type of a parameter when a page reads it as a text: `number` becomes `${number}`, `undefined` becomes `""`. */
type ParamText<Value> = Value extends undefined
  ? ''
  : Value extends string
    ? Value
    : Value extends number
      ? `${Value}`
      : never
type ParamTextOf<Page, Name> = Name extends keyof Page ? ParamText<Page[Name]> : ''
/**
 * The parameters that a page reads from its address: texts, `""` if missing. If `Path` is a union of pages, the type
 * has the parameters of all these pages.
 */
export type ParamsOf<Path extends PagePath> = {
  readonly [Name in ParameterOf<Pages[Path]>]: Path extends unknown ? ParamTextOf<Pages[Path], Name> : never
}
/** A link to any page: its path, followed by its parameters if it has any. */
export type PageLink = { [Path in PagePath]: LinkTo<Path> }[PagePath]

/** Makes a misspelt storage key a type error. Keys that are built at runtime aren't checked. */
export type StorageKey<Key extends string> = string extends Key
  ? Key
  : Key extends keyof Stored
    ? Key
    : keyof Stored
/** The storage keys of texts that are stored as JSON, so with quotes. Read them with `utils.read`, not `readText`. */
export const quotedTexts = [
  'flight-beginDate',
  'hotel-beginDate',
  'hotel-endDate',
  'hotel-keyword',
] as const satisfies (keyof Stored)[]
/** The storage keys of texts that are stored without quotes. Read them with `utils.readText`. */
export type TextKey = Exclude<
  { [Key in keyof Stored]: Stored[Key] extends string ? Key : never }[keyof Stored],
  (typeof quotedTexts)[number]
>
/**
 * The storage keys of data that is stored as JSON. Read it with `utils.read`, except the record with which a page is
 * opened.
 */
export type RecordKey<Key extends string> = Key extends TextKey
  ? never
  : Key extends PassedKey
    ? 'Read this record with utils.receive'
    : StorageKey<Key>
/** The type of the data under a storage key; `unknown` if the key is built at runtime, such as `checkedUserList.k1`. */
export type RecordOf<Key extends string> = Key extends keyof Stored ? Stored[Key] : unknown
