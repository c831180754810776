import type { Paged, ResponseRecord } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

type RequestPage<Row> = (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>

/**
 * Looks for the rows with these keys on all pages of a list, or among its first ones. A server may give fewer at a time
 * than it is asked for: the list ends where as many have come as it counts, or where a page brings none.
 */
export async function findRows<Row>(
  ask: RequestPage<Row>,
  keyOf: (row: Row) => string,
  wanted: readonly string[],
  max = Infinity,
): Promise<{ outcome: Outcome; rows: Row[] }> {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page++) {
    const answer = await ask(page, 100)
    const { items = [], totalCount = 0 } = answer.data ?? {}
    const before = rows.size
    for (const row of items) rows.set(keyOf(row), row)
    const isEnd = rows.size === before || rows.size >= Math.min(totalCount, max)
    if (!isEnd && !wanted.every((key) => rows.has(key))) continue
    const outcome = outcomeOf(answer)
    return { outcome: before && outcome === 'empty' ? 'data' : outcome, rows: [...rows.values()] }
  }
}

/**
 * The row with this key among the hundred newest of a list, since others may have been added after it: false when it
 * isn't there, undefined when nobody can tell.
 */
export async function findRecentRow<Row>(
  ask: RequestPage<Row>,
  keyOf: (row: Row) => string,
  key: string,
): Promise<Row | false | undefined> {
  const { outcome, rows } = await findRows(ask, keyOf, [key], 100)
  const found = rows.find((row) => keyOf(row) === key)
  return found ?? (outcome === 'data' || outcome === 'empty' ? false : undefined)
}
