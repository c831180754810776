import { shallowRef } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type CodeTableRecord } from '@/shared'

/** The company's tables of codes, which are stored at the sign-in; nothing until they have been read. */
export function useCodeTables() {
  const { utils } = useShared()
  const tables = shallowRef<CodeTableRecord>()
  const read = async () => void (tables.value = await utils.read('code'))
  // A widget that comes late has missed the page's appearance.
  void read()
  usePhone().onAppear(read)
  return tables
}
