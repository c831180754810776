import type { Paged, ResponseRecord } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'

/**
 * Looks for the rows with these keys on all pages of a list. A server may give fewer at a time than it is asked for: the
 * list ends where as many have come as it counts, or where a page brings none.
 */
export async function lookThrough<Row>(
  ask: (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>,
  keyOf: (row: Row) => string,
  wanted: readonly string[],
): Promise<{ outcome: Outcome; rows: Row[] }> {
  const rows = new Map<string, Row>()
  for (let page = 1; ; page++) {
    const answer = await ask(page, 100)
    const { items = [], totalCount = 0 } = answer.data ?? {}
    const before = rows.size
    for (const row of items) rows.set(keyOf(row), row)
    const isEnd = rows.size === before || rows.size >= totalCount
    if (!isEnd && !wanted.every((key) => rows.has(key))) continue
    const outcome = outcomeOf(answer)
    return { outcome: before && outcome === 'nothing' ? 'told' : outcome, rows: [...rows.values()] }
  }
}
