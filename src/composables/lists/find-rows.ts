import type { Paged, ResponseRecord } from '#domain/records/response'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

/** Requests one page of a list; the first page is 1. */
type RequestPage<Row> = (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>

/**
 * Loads a list page by page. Stops once all rows with a key in `wanted`, at least `max` rows, or the whole list have
 * loaded. The result has all `rows` that were loaded, not only the wanted ones.
 *
 * After a success, `outcome` is "data" or "empty". If a page couldn't be loaded, it is "refused" or "unknown": a wanted
 * row that is missing in `rows` may then still exist.
 */
export async function findRows<Row>(
  requestPage: RequestPage<Row>,
  keyOf: (row: Row) => string,
  wanted: readonly string[],
  max = Infinity,
): Promise<{ outcome: Outcome; rows: Row[] }> {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page++) {
    const response = await requestPage(page, 100)
    const { items = [], totalCount = 0 } = response.data ?? {}
    const before = rows.size
    for (const row of items) rows.set(keyOf(row), row)
    // The list ends when a page has no new rows. A page with fewer rows than requested isn't the end: some servers send
    // shorter pages.
    const isEnd = rows.size === before || rows.size >= Math.min(totalCount, max)
    if (!isEnd && !wanted.every((key) => rows.has(key))) continue
    const outcome = outcomeOf(response)
    return { outcome: before && outcome === 'empty' ? 'data' : outcome, rows: [...rows.values()] }
  }
}

/**
 * Looks for the row with this `key` among the first hundred rows of a list, which must begin with the newest ones.
 * Resolves to the row, to false if it isn't there, or to undefined if the list couldn't be loaded.
 */
export async function findRecentRow<Row>(
  requestPage: RequestPage<Row>,
  keyOf: (row: Row) => string,
  key: string,
): Promise<Row | false | undefined> {
  const { outcome, rows } = await findRows(requestPage, keyOf, [key], 100)
  const found = rows.find((row) => keyOf(row) === key)
  return found ?? (outcome === 'data' || outcome === 'empty' ? false : undefined)
}

/** Like `findRecentRow`, but resolves to true if the row is there. */
export async function hasRecentRow<Row extends object>(
  ...search: Parameters<typeof findRecentRow<Row>>
): Promise<boolean | undefined> {
  const row = await findRecentRow(...search)
  return row && true
}
