import type { LinkTo, PagePath, Stored } from '.'

/** `Type` with all fields optional, those of nested records too. */
export type DeepPartial<Type> = Type extends object
  ? { [Name in keyof Type]?: DeepPartial<Type[Name]> }
  : Type

/**
 * The data that a page needs when the panel beside the phone opens it, without the pages that normally come before it:
 * its parameters, and what it reads from the phone's storage.
 */
export interface Sample<Path extends PagePath = PagePath> {
  title: string
  /** true if no other page links to this page */
  isUnreached?: true
  params?: LinkTo<Path>[1]
  /** the data that the page reads from the phone's storage, by storage key */
  storage?: DeepPartial<Stored>
}

/** The samples of several pages, by their paths. The type check fails if one of the pages has no sample. */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The paths of the pages in one folder of `components`, such as "order". */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
