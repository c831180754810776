// Functions that find the rows of a table by a number, such as `findClaim(tables, no)`. They use an index, which is
// faster than searching the whole table.
import type { Rows, Tables } from './tables'

type Row<Name extends keyof Tables> = Tables[Name] extends Rows<infer Row> ? Row : never
type TablesWith<Name extends keyof Tables> = { readonly [Only in Name]: readonly Row<Name>[] }

/**
 * Returns a function that finds the rows of the table `name` by a key: `rows(tables, key)`. The result has the rows in
 * the order of the table. For an unknown key it is [].
 *
 * `keysOf` returns the keys of a row, such as its number. The index isn't updated when a row changes, so values that
 * change, such as a state, can't be keys.
 */
export function rowsBy<Name extends keyof Tables>(name: Name, keysOf: (row: Row<Name>) => readonly string[]) {
  // Each array of rows has its own index: when rows are deleted, the table gets a new array. `count` is the number of
  // rows that the index contains so far.
  const indexes = new WeakMap<readonly Row<Name>[], { rows: Map<string, Row<Name>[]>; count: number }>()
  return (tables: TablesWith<Name>, key: string): readonly Row<Name>[] => {
    const table = tables[name]
    const index = indexes.get(table) ?? { rows: new Map(), count: 0 }
    indexes.set(table, index)
    for (; index.count < table.length; index.count++) {
      const row = table[index.count]!
      for (const key of new Set(keysOf(row))) {
        const same = index.rows.get(key)
        if (same) same.push(row)
        else index.rows.set(key, [row])
      }
    }
    return index.rows.get(key) ?? []
  }
}

const rowBy = <Name extends keyof Tables>(name: Name, keyOf: (row: Row<Name>) => string) => {
  const rows = rowsBy(name, (row) => [keyOf(row)])
  return (tables: TablesWith<Name>, key: string): Row<Name> | undefined => rows(tables, key)[0]
}

export const findMatter = rowBy('matters', ({ matterNo }) => matterNo)
export const findLoan = rowBy('loans', ({ loanNo }) => loanNo)
export const findClaim = rowBy('claims', ({ reimNo }) => reimNo)
export const findLine = rowBy('lines', ({ lineId }) => lineId)
export const findReceipt = rowBy('receipts', ({ fileId }) => fileId)
export const findFlightOrder = rowBy('flightOrders', ({ orderNo }) => orderNo)
export const findRech = rowBy('rechs', ({ rechNo }) => rechNo)
export const findHotelOrder = rowBy('hotelOrders', ({ no }) => no)
export const findQuotaRequest = rowBy('quotaRequests', ({ applyNo }) => applyNo)

/** Returns the repayments of a loan: those that were made and the one that is due. */
export const repaysOf = rowsBy('repays', ({ loanNo }) => [loanNo])
export const policiesOf = rowsBy('policies', ({ orderNo }) => [orderNo])
/** Returns the changes and refunds of an order. */
export const rechsOf = rowsBy('rechs', ({ orderNo }) => [orderNo])
/** Returns the changes and refunds of a passenger's ticket. */
export const rechsOfPassenger = rowsBy('rechs', ({ tickets }) =>
  tickets.map(({ passengerId }) => passengerId),
)

/** Returns the claims that contain a consumption record, rejected and void ones too. */
export const claimsWithLine = rowsBy('claims', ({ reimLines }) => reimLines.map(({ lineId }) => lineId))
/**
 * Returns the claims to which a receipt is attached directly, rejected and void ones too. Ignores the receipts that are
 * attached to a consumption record.
 */
export const claimsWithFile = rowsBy('claims', ({ reimFiles }) => reimFiles.map(({ fileId }) => fileId))
/** Returns the claims that offset a loan, rejected and void ones too. */
export const claimsWithLoan = rowsBy('claims', ({ shares }) => shares.map(({ loanNo }) => loanNo))
