import type { CodeIn, CodeTable } from '#domain/records/shared'
import { useShared } from '@/shared'
import { useCodeTables } from './use-code-tables'

/**
 * Returns a function that returns the name of a code from one of the company's code tables: `nameOf('AIRLINES', 'XA')`
 * is 东晨. The name is undefined if the table doesn't have the code.
 *
 * Until the tables have loaded, and if the company has no such table, the function returns `fallback`: by default the
 * code itself.
 */
export function useCodeNames(fallback?: string) {
  const { business } = useShared()
  const tables = useCodeTables()

  return <Table extends CodeTable>(table: Table, code: CodeIn<Table> | '' | undefined): string | undefined =>
    tables.value?.[table] ? business.getCodeName(tables.value[table], code) : (fallback ?? code)
}

/**
 * Returns a function that puts the airline's name in front of a flight number: `label('XA1303')` is 东晨XA1303. It
 * returns the flight number alone if the airline is unknown, and until the company's code tables have loaded. It
 * returns "" for undefined.
 */
export function useFlightLabel() {
  const nameOf = useCodeNames('')
  return (flightNo: string | undefined): string =>
    flightNo ? (nameOf('AIRLINES', flightNo.slice(0, 2)) ?? '') + flightNo : ''
}
