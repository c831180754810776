// The sorting of a list of flights: recommended, by time or by price.
import { shallowRef } from 'vue'
import type { Flight } from '#domain/records/flight'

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
  time: ({ deptDate, dptTime }) => `${deptDate} ${dptTime.padStart(5, '0')}`,
}

/**
 * Returns a sorted copy of the flights. By `time`, the earliest flight comes first; by `price` or `recommended`, the
 * cheapest. `descending` reverses the order.
 */
export function sorted<Row extends Flight>(flights: readonly Row[], { by, descending }: Sorting): Row[] {
  const key = keys[by]
  const compare = (one: Flight, other: Flight) => (key(one) < key(other) ? -1 : Number(key(one) > key(other)))
  return [...flights].sort((one, other) => (descending ? compare(other, one) : compare(one, other)))
}

/** Manages the sorting of a list of flights. */
export function useSorting() {
  const sorting = shallowRef(recommended)
  const descending = { time: true, price: true }
  return {
    /** the active sorting, at first `recommended`. Pass its value to `sorted`. */
    sorting,
    /** Selects the sorting `recommended`. */
    recommend: () => void (sorting.value = recommended),
    /**
     * Shows the earliest or the cheapest flight first. Each further call with the same argument reverses the order,
     * even if the list was sorted differently in between.
     */
    sortBy(by: 'time' | 'price') {
      descending[by] = !descending[by]
      sorting.value = { by, descending: descending[by] }
    },
  }
}
