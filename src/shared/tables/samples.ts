import type { LinkTo, PagePath, Stored } from '.'

/** `Type` with all fields optional, those of nested records too. */
export type DeepPartial<Type> = Type extends object
  ? { [Name in keyof Type]?: DeepPartial<Type[Name]> }
  : Type

/**
 * The data with which the panel beside the phone opens a page directly. Normally, another page opens this page: it
 * passes the parameters `params`, after the data in `storage` has been stored.
 */
export interface Sample<Path extends PagePath = PagePath> {
  title: string
  /** true if no other page links to this page */
  isUnreached?: true
  params?: LinkTo<Path>[1]
  /** the data that the page reads from the phone's storage, by storage key */
  storage?: DeepPartial<Stored>
}

/**
 * The samples for several pages, by path: `Samples<PagesIn<'order'>>`. The type check fails if one of the pages is
 * missing.
 */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The paths of the pages in one folder of `components`, such as "order". */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
