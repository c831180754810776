import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type CodeTableRecord } from '@/shared'

/** The names of codes by the company's tables, which are stored at the sign-in. A code without a table names itself. */
export function useCodeNames() {
  const { business, utils } = useShared()
  const tables = ref<CodeTableRecord>()
  const read = async () => void (tables.value = await utils.read('code'))
  // A widget that comes late has missed the page's appearance.
  void read()
  usePhone().onAppear(read)

  return (table: string, code: string | undefined): string | undefined =>
    tables.value?.[table] ? business.getCodeName(tables.value[table], code) : code
}
