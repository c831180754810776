// This folder names the server's codes, in one table for each field. The table is also the type of the field, so that
// an unknown code fails the type check. `pages.ts` has the codes of page parameters.

/** The codes of a table as a type, which gets the table's name: `type MatterState = CodeOf<typeof MatterState>`. */
export type CodeOf<Table> = Table[keyof Table]

/** Returns whether `code` is one of `codes`. The type check fails if one of them isn't a code of that field. */
export const isOneOf = <Code extends string | number>(
  code: Code | undefined,
  ...codes: NoInfer<Code>[]
): boolean => codes.some((other) => other === code)

/**
 * Returns the value under `key`, undefined if there is none. Use it for keys from a page's address or the server: with
 * `table[key]`, a key such as "constructor" finds what every object has.
 */
export const lookUp = <T>(table: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined

/** Returns `text`, for example a page parameter, as a code of the table; undefined if the table doesn't have it. */
export const readCode = <Code extends string>(
  table: Readonly<Record<string, Code>>,
  text: string,
): Code | undefined => Object.values(table).find((code) => code === text)
