// Everything that crosses between pages, by name: a misspelt one fails the type check.
import type { ApprovalChannels, ApprovalPages, ApprovalStorage } from './approvals'
import type { ClaimChannels, ClaimPages, ClaimStorage } from './claims'
import type { ConsumptionChannels, ConsumptionPages, ConsumptionStorage } from './consumption'
import type { FlightChannels, FlightPages, FlightStorage } from './flights'
import type { HomeChannels, HomePages, HomeStorage } from './home'
import type { HotelChannels, HotelPages, HotelStorage } from './hotels'
import type { InvoicePages, InvoiceStorage } from './invoices'
import type { LoanChannels, LoanPages, LoanStorage } from './loans'
import type { PeopleChannels, PeoplePages, PeopleStorage } from './people'
import type { PersonalChannels, PersonalPages, PersonalStorage } from './personal'
import { sentKeys, type SendingStorage } from './sending'
import type { ServiceChannels, ServicePages, ServiceStorage } from './services'
import type { TripChannels, TripPages, TripStorage } from './trips'

/** The records in the phone's storage. */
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
 * The version is raised whenever a record changes its shape: what an earlier release has left is forgotten then, but
 * for the session, what the sign-in page knows, and what is on its way to the server.
 */
export const storageVersion = {
  version: '1',
  lasting: ['token', 'loginNo', 'loginParams', ...Object.values(sentKeys)] satisfies (keyof Stored)[],
}

/** What each page is opened with. */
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
/** A parameter that some page is opened with. */
export type ParameterName = ParameterOf<Pages[PagePath]> & string

/** What a page can do without may also be passed on as it was read: "" for nothing. */
type Opening<Page> = {
  [Name in keyof Page]: Page[Name] | (undefined extends Page[Name] ? '' : never)
}
/** A page with what it is opened with; nothing where it needs nothing. */
export type LinkTo<Path extends PagePath> =
  Record<never, never> extends Pages[Path]
    ? [path: Path, parameters?: Opening<Pages[Path]>]
    : [path: Path, parameters: Opening<Pages[Path]>]

type Read<Value> = Value extends undefined
  ? ''
  : Value extends string
    ? Value
    : Value extends number
      ? `${Value}`
      : never
type ReadOf<Page, Name> = Name extends keyof Page ? Read<Page[Name]> : ''
/** What a page reads from its address, "" for what is missing; for several pages what any of them may read. */
export type ParamsOf<Path extends PagePath> = {
  readonly [Name in ParameterOf<Pages[Path]>]: Path extends unknown ? ReadOf<Pages[Path], Name> : never
}
/** The same as a table of ways on holds it. */
export type PageLink = { [Path in PagePath]: LinkTo<Path> }[PagePath]

/** A storage key; one that is put together while the client runs stands in no table. */
export type StorageKey<Key extends string> = string extends Key
  ? Key
  : Key extends keyof Stored
    ? Key
    : keyof Stored
/** Texts that are kept in JSON, with their quotes, and read like records. */
export const quotedTexts = [
  'flight-beginDate',
  'hotel-beginDate',
  'hotel-endDate',
  'hotel-keyword',
] as const satisfies (keyof Stored)[]
/** Keys whose record is a text that is kept as it stands. */
export type TextKey = Exclude<
  { [Key in keyof Stored]: Stored[Key] extends string ? Key : never }[keyof Stored],
  (typeof quotedTexts)[number]
>
/** Keys whose record is kept in JSON. */
export type RecordKey<Key extends string> = Key extends TextKey ? never : StorageKey<Key>
export type RecordOf<Key extends string> = Key extends keyof Stored ? Stored[Key] : unknown
