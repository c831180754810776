import type { LinkTo, PagePath, Pages, Stored } from '.'

/** `Type` with all fields optional, those of nested records too. */
export type DeepPartial<Type> = Type extends object
  ? { [Name in keyof Type]?: DeepPartial<Type[Name]> }
  : Type

/** The parameters and the stored data with which the panel beside the phone opens a page. */
export type Sample<Path extends PagePath = PagePath> = {
  title: string
  /** true if no other page links to this page */
  isUnreached?: true
  storage?: DeepPartial<Stored>
} & (Record<never, never> extends Pages[Path] ? { params?: LinkTo<Path>[1] } : { params: LinkTo<Path>[1] })

/**
 * The samples for several pages, by path: `Samples<PagesIn<'order'>>`. The type check fails if one of the pages or a
 * required parameter is missing.
 */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The paths of the pages in one folder of `components`, such as "order". */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
