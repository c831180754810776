import { useShared } from '@/shared'
import { useCodeTables } from './use-code-tables'

/** The names of codes by the company's tables. A code without a table names itself. */
export function useCodeNames() {
  const { business } = useShared()
  const tables = useCodeTables()

  return (table: string, code: string | undefined): string | undefined =>
    tables.value?.[table] ? business.getCodeName(tables.value[table], code) : code
}
