export interface LetterGroup<Row> {
  letter: string
  items: Row[]
}

/**
 * Returns the rows in groups, `{ letter, items }`: one for each letter that `letterOf` returns, and one with the letter
 * "" for rows without a letter. Doesn't sort: the groups are in the order in which their letters first occur.
 */
export function letterGroups<Row>(
  rows: Row[],
  letterOf: (row: Row) => string | undefined,
): LetterGroup<Row>[] {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const letter = letterOf(row) ?? ''
    const items = groups.get(letter)
    if (items) items.push(row)
    else groups.set(letter, [row])
  }
  return Array.from(groups, ([letter, items]) => ({ letter, items }))
}

/** Returns the letter under which a person is listed, in upper case; "" if they have none. */
export const letterOf = ({ firstLetter }: { firstLetter?: string }) => (firstLetter ?? '').toUpperCase()
