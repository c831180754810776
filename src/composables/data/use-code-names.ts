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
