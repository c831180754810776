import type { Paged, ResponseRecord } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

type RequestPage<Row> = (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>

/**
 * Loads a list page by page until it has all `wanted` rows, which are given by their keys. Resolves to
 * `{ outcome, rows }`: `rows` are all rows that it has loaded, not only the wanted ones.
 * - `requestPage(page, limit)` requests one page of the list; the first page is 1.
 * - `keyOf(row)` returns a row's key.
 * - `max` is the number of rows after which it stops. By default it stops only at the end of the list.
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
 * Looks for the row with this `key` among the hundred newest rows of a list. Resolves to the row, to false if it isn't
 * there, or to undefined if the list couldn't be loaded.
 * - `requestPage(page, limit)` requests one page of the list, which must begin with the newest rows.
 * - `keyOf(row)` returns a row's key.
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
