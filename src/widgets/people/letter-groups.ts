export interface LetterGroup<Row> {
  letter: string
  items: Row[]
}

/**
 * Puts rows of one letter together, and those without one. The letters stand in the order in which they first occur.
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

/** The letter under which somebody is listed. */
export const letterOf = ({ firstLetter }: { firstLetter?: string }) => (firstLetter ?? '').toUpperCase()
