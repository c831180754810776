import { usePhone } from '@/phone'
import type { CodeNames } from '@/shared'
import { useServices } from '@/shared/services'

interface Entry<Code extends string> {
  code: Code
  name: string
}

/** The entries of a code table, in the order of their codes. */
export const entriesOf = <Code extends string>(
  table: Readonly<Partial<Record<Code, string>>> | undefined,
): Entry<Exclude<Code, ''>>[] =>
  (Object.entries(table ?? {}) as [Exclude<Code, ''>, string][]).map(([code, name]) => ({ code, name }))

/** A code as its row shows it: what the company has taken from its table since isn't chosen any more. */
export const chosenIn = <Code extends string>(
  names: CodeNames<Code> | undefined,
  code: Code | '' = '',
): Code | '' => (!names || names[code] ? code : '')

/**
 * Lets the user pick a code by its name; undefined when he thinks better of it, or is told that there is none. `label` is
 * that of the row for which he picks.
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
