// This folder gives names to the server's codes: `Sex.female` is "2". Each table has the codes of one field. The type
// with the same name is the type of this field, so unknown codes are type errors.

/** The type of all codes in a table: `CodeOf<typeof Sex>` is `'1' | '2'`. */
export type CodeOf<Table> = Table[keyof Table]

/** Returns whether `code` is one of `codes`: `isOneOf(state, LoanState.open, LoanState.passedOn)`. */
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

/** Returns `text` if it is one of the codes in `table`, otherwise undefined. */
export const readCode = <Code extends string>(
  table: Readonly<Record<string, Code>>,
  text: string,
): Code | undefined => Object.values(table).find((code) => code === text)
