import { usePhone } from '@/phone'

interface Entry<Code extends string> {
  code: Code
  name: string
}

/** The entries of a code table, in the order of their codes. */
export const entriesOf = <Code extends string>(
  table: Readonly<Partial<Record<Code, string>>> | undefined,
): Entry<Exclude<Code, ''>>[] =>
  (Object.entries(table ?? {}) as [Exclude<Code, ''>, string][]).map(([code, name]) => ({ code, name }))

/** Lets the user pick a code by its name; undefined when he thinks better of it. */
export function useCodePicker() {
  const phone = usePhone()
  return async <Code extends string>(
    entries: readonly Entry<Code>[],
    chosen: NoInfer<Code> | '' | undefined,
  ): Promise<Code | undefined> => {
    const index = Math.max(
      0,
      entries.findIndex(({ code }) => code === chosen),
    )
    const { data } = await phone.pick({ items: entries.map(({ name }) => name), index })
    return data === undefined ? undefined : entries[data]?.code
  }
}
