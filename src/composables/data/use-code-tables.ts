import { shallowRef, watch, type ShallowRef } from 'vue'
import { usePhone } from '@/phone'
import { entriesOf, useCodePicker } from '@/composables/forms/use-code-picker'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type CodeTable, type CodeTableRecord } from '@/shared'
import type { CodeIn } from '@/shared/records/shared'

/**
 * Returns the company's code tables, which the start page loads and stores; undefined until then. They are updated
 * whenever the page appears and when newer ones are stored.
 */
export function useCodeTables(): Readonly<ShallowRef<CodeTableRecord | undefined>> {
  const phone = usePhone()
  const { utils } = useShared()
  const tables = shallowRef<CodeTableRecord>()
  const read = async () => void (tables.value = (await utils.read('code')) ?? tables.value)
  // A widget that is created later has missed the page's `onAppear`.
  void read()
  phone.onAppear(read)
  phone.channel('userStored').listen(read)
  return tables
}

/**
 * Returns a function that lets the user pick a code from one of the company's code tables. It loads the tables if
 * necessary. `chosen` is selected at first, and `label` is the name of the form's row. Returns undefined if the user
 * cancels, or after a message if there is nothing to pick.
 */
export function useTablePicker() {
  const { business, utils } = useShared()
  const tables = useCodeTables()
  const pick = useCodePicker()
  const busy = useBusy({ mayLeave: true })
  const stored = usePhone().channel('userStored')

  /** Loads the tables, or waits for the start page, which may still be loading them: whichever is faster. */
  function load(): Promise<CodeTableRecord | undefined> {
    const fromStartPage = new Promise<CodeTableRecord | undefined>((resolve) =>
      watch(tables, resolve, { once: true }),
    )
    const request = async () => {
      await business.codeAll()
      stored.post('')
      return utils.read('code')
    }
    return Promise.race([fromStartPage, request()])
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
