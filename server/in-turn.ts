/** Returns the item at this index. After the last item the list starts again: of three items, index 3 is the first. */
export const inTurn = <T>(list: readonly T[], index: number): T => list[index % list.length]!
