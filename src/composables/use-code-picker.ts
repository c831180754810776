import { usePhone } from '@/phone'

interface Entry {
  code: string
  name: string
}

/** The entries of a code table, in the order of their codes. */
export const entriesOf = (table: Record<string, string> | undefined): Entry[] =>
  Object.entries(table ?? {}).map(([code, name]) => ({ code, name }))

/** Lets the user pick a code by its name; undefined when he thinks better of it. */
export function useCodePicker() {
  const phone = usePhone()
  return async (entries: readonly Entry[], chosen: string | undefined): Promise<string | undefined> => {
    const index = Math.max(
      0,
      entries.findIndex(({ code }) => code === chosen),
    )
    const { data } = await phone.pick({ items: entries.map(({ name }) => name), index })
    return data === undefined ? undefined : entries[data]?.code
  }
}
