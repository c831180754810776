import { useShared, type CodeTable } from '@/shared'
import type { CodeIn } from '@/shared/records/shared'
import { useCodeTables } from './use-code-tables'

/** The names of codes by the company's tables. Without a table a code names itself, or is called `unnamed`. */
export function useCodeNames(unnamed?: string) {
  const { business } = useShared()
  const tables = useCodeTables()

  return <Table extends CodeTable>(table: Table, code: CodeIn<Table> | '' | undefined): string | undefined =>
    tables.value?.[table] ? business.getCodeName(tables.value[table], code) : (unnamed ?? code)
}
