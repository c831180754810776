import { usePhone } from '@/phone'
import type { CodeNames } from '#domain/records/shared'
import { useServices } from '@/shared/services'

interface Entry<Code extends string> {
  code: Code
  name: string
}

/**
 * Returns the entries of a code table in the format that `useCodePicker` needs: `{ XA: '东晨' }` becomes
 * `[{ code: 'XA', name: '东晨' }]`. Returns `[]` if the table hasn't loaded. Numeric codes are in ascending order.
 */
export const entriesOf = <Code extends string>(
  table: Readonly<Partial<Record<Code, string>>> | undefined,
): Entry<Exclude<Code, ''>>[] =>
  (Object.entries(table ?? {}) as [Exclude<Code, ''>, string][]).map(([code, name]) => ({ code, name }))

/**
 * Returns `code` if the code table `names` has it, otherwise "". Call it before a form is sent: the company may have
 * removed the code since the user chose it. If the table hasn't loaded, returns `code` in any case.
 */
export const codeIfListed = <Code extends string>(
  names: CodeNames<Code> | undefined,
  code: Code | '' = '',
): Code | '' => (!names || names[code] ? code : '')

/**
 * Returns a function that lets the user pick an entry of a list: `await pick(entries, chosen, label)`. The entry with
 * the code `chosen` is selected at first, or else the first one. `label` is the title of the picker. The function
 * resolves to the code of the picked entry, or to undefined if the user cancels, or after a toast if there are no
 * entries.
 */
export function useCodePicker() {
  const phone = usePhone()
  const { utils } = useServices()
  return async <Code extends string>(
    entries: readonly Entry<Code>[],
    chosen: NoInfer<Code> | '' | undefined,
    label: string,
  ): Promise<Code | undefined> => {
    if (!entries.length) {
      utils.toast('暂无可选项')
      return undefined
    }
    const index = Math.max(
      0,
      entries.findIndex(({ code }) => code === chosen),
    )
    const { data } = await phone.pick({ items: entries.map(({ name }) => name), index, name: label })
    return data === undefined ? undefined : entries[data]?.code
  }
}
