import type { LinkTo, PagePath, Stored } from '.'

/** As much of a record as a page needs for something to show. */
export type DeepPartial<Record> = Record extends object
  ? { [Name in keyof Record]?: DeepPartial<Record[Name]> }
  : Record

/** How a page can be opened by itself. */
export interface Sample<Path extends PagePath = PagePath> {
  title: string
  /** the page is offered, but no way in this client leads there */
  isUnreached?: true
  params?: LinkTo<Path>[1]
  /** what other pages write for it */
  storage?: DeepPartial<Stored>
}

/** One for each page: none is forgotten. */
export type Samples<Path extends PagePath> = { [Each in Path]: Sample<Each> }

/** The pages whose files lie in one folder. */
export type PagesIn<Folder extends string> = Extract<PagePath, `components/${Folder}/${string}`>
