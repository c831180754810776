/** Returns the item at `index`, and starts again after the last one: `inTurn(['a', 'b'], 2)` is 'a'. */
export const inTurn = <T>(list: readonly T[], index: number): T => list[index % list.length]!
