/** Returns the item at this index, counting from the start of the list again after its end. */
export const inTurn = <T>(list: readonly T[], index: number): T => list[index % list.length]!
