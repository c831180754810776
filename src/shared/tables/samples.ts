import type { LinkTo, PagePath, Stored } from '.'

/** `Type` with all fields optional, those of nested records too. */
export type DeepPartial<Type> = Type extends object
  ? { [Name in keyof Type]?: DeepPartial<Type[Name]> }
  : Type

/** The parameters and records with which the panel opens a page on its own. */
export interface Sample<Path extends PagePath = PagePath> {
  title: string
  /** true if no other page links to this page */
  isUnreached?: true
  params?: LinkTo<Path>[1]
  /** the records that other pages store for this page */
  storage?: DeepPartial<Stored>
}

/** A sample for each of these pages: a missing one fails the type check. */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The pages whose files are in one folder of `components`. */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
