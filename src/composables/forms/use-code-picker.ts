import { usePhone } from '@/phone'
import type { CodeNames } from '@/shared'
import { useServices } from '@/shared/services'

interface Entry<Code extends string> {
  code: Code
  name: string
}

/**
 * Returns the entries of a code table in the format that `useCodePicker` needs: `{ XA: '东晨' }` becomes
 * `[{ code: 'XA', name: '东晨' }]`. Numeric codes are in ascending order. Returns `[]` without a table.
 */
export const entriesOf = <Code extends string>(
  table: Readonly<Partial<Record<Code, string>>> | undefined,
): Entry<Exclude<Code, ''>>[] =>
  (Object.entries(table ?? {}) as [Exclude<Code, ''>, string][]).map(([code, name]) => ({ code, name }))

/**
 * Returns the code, or "" if the code table doesn't have it: the company may have removed it since the user chose it.
 * Until the table has loaded, returns the code in any case.
 */
export const codeIfListed = <Code extends string>(
  names: CodeNames<Code> | undefined,
  code: Code | '' = '',
): Code | '' => (!names || names[code] ? code : '')

/**
 * Returns a function that lets the user pick one of `entries` by its name, and resolves to the entry's code:
 * `pick(entries, chosen, label)`. Each entry is `{ code, name }`; `entriesOf` makes them from a code table. `chosen` is
 * the code that is selected at first. If no entry has this code, the first entry is selected. `label` is the picker's
 * title.
 *
 * The function resolves to undefined if the user cancels, or after a toast if there are no entries.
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
