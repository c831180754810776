/** One of a list for each number, over and over. */
export const inTurn = <T>(list: readonly T[], number: number): T => list[number % list.length]!
