import { readDate } from '#domain/dates'

export interface Month<Row> {
  /** the month, such as 2018年3月, or "" for invoices without a date */
  title: string
  rows: Row[]
}

/**
 * Groups invoices by the month of their `invoiceCreateTime`. The groups are in the order in which the months first
 * appear in `rows`.
 */
export function invoicesByMonth<Row extends { invoiceCreateTime: string }>(rows: Row[]): Month<Row>[] {
  const months = new Map<string, Month<Row>>()
  for (const row of rows) {
    const date = readDate(row.invoiceCreateTime)
    const title = row.invoiceCreateTime ? `${date.getUTCFullYear()}年${date.getUTCMonth() + 1}月` : ''
    const found = months.get(title) ?? { title, rows: [] }
    months.set(title, found)
    found.rows.push(row)
  }
  return [...months.values()]
}
