// The sorting of a list of flights: recommended, by time or by price.
import { shallowRef } from 'vue'
import type { Flight } from '@/shared/records/flight'

export interface Sorting {
  by: 'recommended' | 'time' | 'price'
  /** whether the latest or the most expensive flight comes first */
  descending: boolean
}

export const recommended: Sorting = { by: 'recommended', descending: false }

const fare = ({ barePrice }: Flight) => barePrice
const keys: Record<Sorting['by'], (flight: Flight) => number | string> = {
  recommended: fare,
  price: fare,
  time: ({ deptDate, dptTime }) => `${deptDate} ${dptTime}`,
}

/**
 * Returns the flights in a new array, sorted by their departure (`time`) or by their lowest fare (`price` and
 * `recommended`). The earliest or cheapest flight comes first; with `descending`, the latest or most expensive one.
 */
export function sorted<Row extends Flight>(flights: readonly Row[], { by, descending }: Sorting): Row[] {
  const key = keys[by]
  const compare = (one: Flight, other: Flight) => (key(one) < key(other) ? -1 : Number(key(one) > key(other)))
  return [...flights].sort((one, other) => (descending ? compare(other, one) : compare(one, other)))
}

/**
 * Returns the sorting that the user has chosen for a list of flights. To sort the list, pass `sorting.value` to
 * `sorted`.
 * - `sorting`, a ref: the constant `recommended` at first
 * - `recommend()` sets `sorting` to `recommended` again.
 * - `sortBy('time')` selects the sorting by departure: at the first call with the earliest flight first. Each further
 *   call reverses the direction, even if another sorting was selected in between.
 * - `sortBy('price')` does the same for the price: at the first call, the cheapest flight comes first.
 */
export function useSorting() {
  const sorting = shallowRef(recommended)
  const descending = { time: true, price: true }
  return {
    sorting,
    recommend: () => void (sorting.value = recommended),
    sortBy(by: 'time' | 'price') {
      descending[by] = !descending[by]
      sorting.value = { by, descending: descending[by] }
    },
  }
}
