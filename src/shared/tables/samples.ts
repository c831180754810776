import type { LinkTo, PagePath, Stored } from '.'

/** `Type` with all fields optional, those of nested records too. */
export type DeepPartial<Type> = Type extends object
  ? { [Name in keyof Type]?: DeepPartial<Type[Name]> }
  : Type

/**
 * How the panel beside the phone opens a page without the pages that normally come before it: with these parameters,
 * and after storing the data that the earlier pages would have stored.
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
 * What the panel needs to open each of these pages (see `Sample`), by their paths. The type check fails if a page is
 * missing.
 */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The paths of the pages in one folder of `components`, such as "order". */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
