import type { Paged, ResponseRecord } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

type RequestPage<Row> = (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>

/**
 * Loads a list page by page until it has the rows with the `wanted` keys, `max` rows, or all. Returns every row loaded
 * by then. With the outcome "refused" or "unknown" a page couldn't be loaded, and a missing row may still exist.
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
 * Returns the row with this key if it is among the newest hundred of a list: others may have been added after it.
 * Returns false if it isn't there, undefined if that is unknown because the list couldn't be loaded.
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
