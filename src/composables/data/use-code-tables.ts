import { shallowRef, watch, type ShallowRef } from 'vue'
import { usePhone } from '@/phone'
import { entriesOf, useCodePicker } from '@/composables/forms/use-code-picker'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type CodeTable, type CodeTableRecord } from '@/shared'
import type { CodeIn } from '@/shared/records/shared'

/**
 * The company's tables of codes, which the start page stores; nothing until they have come. Whoever shows names or
 * offers codes gets them then, and whenever they are newer.
 */
export function useCodeTables(): Readonly<ShallowRef<CodeTableRecord | undefined>> {
  const phone = usePhone()
  const { utils } = useShared()
  const tables = shallowRef<CodeTableRecord>()
  const read = async () => void (tables.value = (await utils.read('code')) ?? tables.value)
  // A widget that comes late has missed the page's appearance.
  void read()
  phone.onAppear(read)
  phone.channel('userStored').listen(read)
  return tables
}

/** Lets the user pick from one of these tables. Where they haven't come yet he waits for them. */
export function useTablePicker() {
  const { business, utils } = useShared()
  const tables = useCodeTables()
  const pick = useCodePicker()
  const busy = useBusy({ mayLeave: true })
  const news = usePhone().channel('userStored')

  /** The start page may still wait for its answer: whichever comes first will do. */
  function load(): Promise<CodeTableRecord | undefined> {
    const come = new Promise<CodeTableRecord | undefined>((resolve) => watch(tables, resolve, { once: true }))
    const ask = async () => {
      await business.codeAll()
      news.post('')
      return utils.read('code')
    }
    return Promise.race([come, ask()])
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
