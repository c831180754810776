// This folder names the server's codes, in one table for each field. The table is also the type of the field, so that
// an unknown code fails the type check. `pages.ts` has the codes of page parameters.

/** The type of the codes in a table. Give it the table's name: `type MatterState = CodeOf<typeof MatterState>`. */
export type CodeOf<Table> = Table[keyof Table]

/** Returns whether `code` is one of `codes`. The type check fails if `codes` has a code of another field. */
export const isOneOf = <Code extends string | number>(
  code: Code | undefined,
  ...codes: NoInfer<Code>[]
): boolean => codes.some((other) => other === code)

/**
 * Returns the value under `key` in a table, undefined if there is none. Use it for keys from a page's address or the
 * server. For a key such as "constructor", `table[key]` would return a function that every object has.
 */
export const lookUp = <T>(table: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined

/** Returns `text`, such as a page parameter, as a code of the table; undefined if the table has no such code. */
export const readCode = <Code extends string>(
  table: Readonly<Record<string, Code>>,
  text: string,
): Code | undefined => Object.values(table).find((code) => code === text)
