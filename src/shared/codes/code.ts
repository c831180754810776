// What the server calls by a code has its name in this folder, one table for each field: the table is also the type of
// the field, so that a code that it doesn't know fails the type check. `pages` names what pages are opened with.

/** The codes of a table, as a type of its own name: `export type MatterState = CodeOf<typeof MatterState>`. */
export type CodeOf<Table> = Table[keyof Table]

/** Whether a code is one of these. One that its field never has fails the type check. */
export const isOneOf = <Code extends string | number>(
  code: Code | undefined,
  ...codes: NoInfer<Code>[]
): boolean => codes.some((one) => one === code)

/** What a table has under a text from outside, which may also be the name of something that every object has. */
export const lookUp = <T>(table: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined

/** Reads a text from outside, as of a page's address: the code of this table, or nothing. */
export const readCode = <Code extends string>(
  table: Readonly<Record<string, Code>>,
  text: string,
): Code | undefined => Object.values(table).find((code) => code === text)
