// Where a trip leads, and its direction: there, back or in between.
import { lookUp } from '../codes/code'
import { TripDirection } from '../codes/trips'
import type { ConsumeLine } from '../records/line'
import type { Trip } from '../records/trip'

/** Whence and whither, as far as either is known. */
export const routeText = (...cities: (string | undefined)[]): string => cities.filter(Boolean).join('-')

const pictures: Record<TripDirection, { s: string; b: string }> = {
  [TripDirection.there]: { s: 'forth_s.png', b: 'forth_b.png' },
  [TripDirection.back]: { s: 'back_s.png', b: 'back_b.png' },
  [TripDirection.between]: { s: 'transfer_s.png', b: 'transfer_b.png' },
}

/** The picture of a direction: "s" for a corner of a row, "b" for a badge. */
export function directionPicture(
  tripDir: ConsumeLine['tripDir'] | Trip['tripDir'],
  size: 's' | 'b',
): string | undefined {
  const picture = lookUp(pictures, tripDir)
  return picture && `assets:${picture[size]}`
}
