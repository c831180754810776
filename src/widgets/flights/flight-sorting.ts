// The order in which a list shows its flights.
import { shallowRef } from 'vue'
import type { Flight } from '@/shared/records/flight'

export interface Sorting {
  by: 'recommended' | 'time' | 'price'
  /** the latest or dearest first */
  falling: boolean
}

export const recommended: Sorting = { by: 'recommended', falling: false }

const fare = ({ barePrice }: Flight) => barePrice
const keys: Record<Sorting['by'], (flight: Flight) => number | string> = {
  recommended: fare,
  price: fare,
  time: ({ deptDate, dptTime }) => `${deptDate} ${dptTime}`,
}

export function sorted<Row extends Flight>(flights: readonly Row[], { by, falling }: Sorting): Row[] {
  const key = keys[by]
  const compare = (one: Flight, other: Flight) => (key(one) < key(other) ? -1 : Number(key(one) > key(other)))
  return [...flights].sort((one, other) => (falling ? compare(other, one) : compare(one, other)))
}

/** Time and price each turn round with their own taps, whatever lies between them. */
export function useSorting() {
  const sorting = shallowRef(recommended)
  const falling = { time: true, price: true }
  return {
    sorting,
    recommend: () => void (sorting.value = recommended),
    turn(by: 'time' | 'price') {
      falling[by] = !falling[by]
      sorting.value = { by, falling: falling[by] }
    },
  }
}
