import type { Paged, ResponseRecord } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

type RequestPage<Row> = (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>

/**
 * Loads a list page by page with `requestPage(page, limit)`, until it has the rows with all `wanted` keys, has loaded
 * `max` rows or reaches the end of the list. Resolves to `{ outcome, rows }`: `rows` are all rows that it has loaded,
 * not only the wanted ones.
 *
 * After a success, `outcome` is "data" or "empty". If a page can't be loaded, it is "refused" or "unknown": a wanted
 * row that isn't in `rows` may then still exist.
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
    // Some servers send fewer rows than requested, so a short page isn't the end.
    const isEnd = rows.size === before || rows.size >= Math.min(totalCount, max)
    if (!isEnd && !wanted.every((key) => rows.has(key))) continue
    const outcome = outcomeOf(response)
    return { outcome: before && outcome === 'empty' ? 'data' : outcome, rows: [...rows.values()] }
  }
}

/**
 * Looks for the row with this `key` among the hundred newest rows of a list. `requestPage(page, limit)` requests a page
 * of the list, and has to return the newest rows first. Resolves to the row, to false if it isn't there, or to
 * undefined if the list couldn't be loaded.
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
