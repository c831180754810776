/**
 * What stands behind something that a tap takes away moves up into its place at once. Answers whether this tap is the
 * second half of a double one, which is for what stood there before.
 */
export function useMovedUp() {
  let latest = { id: '', place: -1, time: 0 }
  return (id: string, place: number): boolean => {
    const time = Date.now()
    const hasMoved = place === latest.place && id !== latest.id && time - latest.time < 500
    if (!hasMoved) latest = { id, place, time }
    return hasMoved
  }
}
