// Functions that find the rows of a table by a number, such as `findClaim(tables, no)`.
import type { Tables } from './tables'

type Row<Name extends keyof Tables> = Tables[Name] extends (infer Row)[] ? Row : never
type TablesWith<Name extends keyof Tables> = { readonly [Only in Name]: readonly Row<Name>[] }

/**
 * Returns a function that finds the rows of the table `name` by a key: `rows(tables, key)`. `keysOf` returns the keys of
 * a row, such as its number.
 */
export const rowsBy =
  <Name extends keyof Tables>(name: Name, keysOf: (row: Row<Name>) => readonly string[]) =>
  (tables: TablesWith<Name>, key: string): readonly Row<Name>[] =>
    tables[name].filter((row) => keysOf(row).includes(key))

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
