import { shallowRef, type ShallowRef } from 'vue'
import { usePhone } from '@/phone'
import type { CodeIn, CodeTable, CodeTableRecord } from '#domain/records/shared'
import { entriesOf, useCodePicker } from '@/composables/forms/use-code-picker'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'

/**
 * Returns a ref with the company's code tables, which contain the names of codes: `AIRLINES.XA` is 东晨. The home page
 * loads the tables and stores them on the phone. The ref is undefined until the stored tables have been read. Right
 * after the first sign-in, none are stored yet. When newer tables are stored, the ref is updated.
 */
export function useCodeTables(): Readonly<ShallowRef<CodeTableRecord | undefined>> {
  const phone = usePhone()
  const { utils } = useShared()
  const tables = shallowRef<CodeTableRecord>()
  const read = async () => void (tables.value = (await utils.read('code')) ?? tables.value)
  // Read the tables now too, and not only in `onAppear`: a widget may be created after the page has appeared.
  void read()
  phone.onAppear(read)
  phone.channel('userStored').listen(read)
  return tables
}

/**
 * Returns a function that lets the user pick a code from one of the company's code tables, and resolves to this code:
 * `pick('LOAN_USE', chosen, '借款类型')`. `chosen` is the code that is selected at first, and the last argument is the
 * picker's title. If the tables haven't loaded yet, the function loads them. It resolves to undefined if the user
 * cancels, and after a toast if the tables can't be loaded or the table is empty.
 */
export function useTablePicker() {
  const { business, utils } = useShared()
  const tables = useCodeTables()
  const pick = useCodePicker()
  const busy = useBusy({ mayLeave: true })
  const stored = usePhone().channel('userStored')

  async function load(): Promise<CodeTableRecord | undefined> {
    await business.codeAll()
    stored.post('')
    return utils.read('code')
  }

  return async <Table extends CodeTable>(
    name: Table,
    chosen: CodeIn<Table> | '' | undefined,
    label: string,
  ): Promise<CodeIn<Table> | undefined> => {
    const known = tables.value ?? (await busy(load()))
    if (!known) utils.toast('未能获取选项，请稍后重试')
    return known && ((await pick(entriesOf<string>(known[name]), chosen, label)) as CodeIn<Table> | undefined)
  }
}
