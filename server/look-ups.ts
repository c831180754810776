// Finds rows by their numbers without walking through a whole table, which a list would do for each of its rows.
// Only what a row keeps for good is a key here. What changes, as a state or an owner, is read from the rows found.
import type { Rows, Tables } from './tables'

type Row<Name extends keyof Tables> = Tables[Name] extends Rows<infer Row> ? Row : never
type Part<Name extends keyof Tables> = { readonly [Only in Name]: readonly Row<Name>[] }

/** Rows with one of several keys, in the order of their table. */
export function rowsBy<Name extends keyof Tables>(name: Name, keysOf: (row: Row<Name>) => readonly string[]) {
  // A table that has lost rows is another list, for which this begins anew; what was added is taken in when one asks.
  const kept = new WeakMap<readonly Row<Name>[], { rows: Map<string, Row<Name>[]>; count: number }>()
  return (tables: Part<Name>, key: string): readonly Row<Name>[] => {
    const table = tables[name]
    const known = kept.get(table) ?? { rows: new Map(), count: 0 }
    kept.set(table, known)
    for (; known.count < table.length; known.count++) {
      const row = table[known.count]!
      for (const key of new Set(keysOf(row))) {
        const same = known.rows.get(key)
        if (same) same.push(row)
        else known.rows.set(key, [row])
      }
    }
    return known.rows.get(key) ?? []
  }
}

const rowBy = <Name extends keyof Tables>(name: Name, keyOf: (row: Row<Name>) => string) => {
  const rows = rowsBy(name, (row) => [keyOf(row)])
  return (tables: Part<Name>, key: string): Row<Name> | undefined => rows(tables, key)[0]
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

export const repaysOf = rowsBy('repays', ({ loanNo }) => [loanNo])
export const policiesOf = rowsBy('policies', ({ orderNo }) => [orderNo])
export const rechsOf = rowsBy('rechs', ({ orderNo }) => [orderNo])
export const rechsOfPassenger = rowsBy('rechs', ({ tickets }) =>
  tickets.map(({ passengerId }) => passengerId),
)

/** Claims that name a record, a receipt of their own or a loan, also those that have let go of it. */
export const claimsWithLine = rowsBy('claims', ({ reimLines }) => reimLines.map(({ lineId }) => lineId))
export const claimsWithFile = rowsBy('claims', ({ reimFiles }) => reimFiles.map(({ fileId }) => fileId))
export const claimsWithLoan = rowsBy('claims', ({ shares }) => shares.map(({ loanNo }) => loanNo))
