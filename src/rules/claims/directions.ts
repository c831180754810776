// The direction of a trip: there, back or in between.
import { lookUp } from '../../shared/codes/code'
import { TripDirection } from '../../shared/codes/trips'
import type { ConsumeLine } from '../../shared/records/line'
import type { Trip } from '../../shared/records/trip'

const pictures: Record<TripDirection, { s: string; b: string }> = {
  [TripDirection.there]: { s: 'forth_s.png', b: 'forth_b.png' },
  [TripDirection.back]: { s: 'back_s.png', b: 'back_b.png' },
  [TripDirection.between]: { s: 'transfer_s.png', b: 'transfer_b.png' },
}

/** Its picture: "s" for a corner of a row, "b" for a badge. */
export function directionPicture(
  tripDir: ConsumeLine['tripDir'] | Trip['tripDir'],
  size: 's' | 'b',
): string | undefined {
  const picture = lookUp(pictures, tripDir)
  return picture && `assets:${picture[size]}`
}
