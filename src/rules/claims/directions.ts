// The direction of a trip: there, back or in between.
import { TripDirection } from '../../shared/codes/trips'
import type { ConsumeLine } from '../../shared/records/line'
import type { Trip } from '../../shared/records/trip'

const pictures: Partial<Record<string, string>> = {
  [TripDirection.there]: 'forth',
  [TripDirection.back]: 'back',
  [TripDirection.between]: 'transfer',
}

/** Its picture: "s" for a corner of a row, "b" for a badge. */
export function directionPicture(
  tripDir: ConsumeLine['tripDir'] | Trip['tripDir'],
  size: 's' | 'b',
): string | undefined {
  const picture = pictures[tripDir]
  return picture && `assets:${picture}_${size}.png`
}
