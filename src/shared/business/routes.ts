// The route of a journey as a text, and its direction as a picture.
import { lookUp } from '#domain/codes/code'
import { TripDirection } from '#domain/codes/trips'
import type { ConsumeLine } from '#domain/records/line'
import type { Trip } from '#domain/records/trip'

/** Returns the cities of a route in one text: 北京-上海. Leaves out unknown cities. */
export const routeText = (...cities: (string | undefined)[]): string => cities.filter(Boolean).join('-')

const pictures: Record<TripDirection, { s: string; b: string }> = {
  [TripDirection.there]: { s: 'forth_s.png', b: 'forth_b.png' },
  [TripDirection.back]: { s: 'back_s.png', b: 'back_b.png' },
  [TripDirection.between]: { s: 'transfer_s.png', b: 'transfer_b.png' },
}

/**
 * Returns the picture for the direction of a journey (outbound, return or in between), as a `src` for `<Picture>`.
 * Undefined if `tripDir` is "" or an unknown code. Size "s" is for the corner of a row, "b" for a badge on an icon.
 */
export function directionPicture(
  tripDir: ConsumeLine['tripDir'] | Trip['tripDir'],
  size: 's' | 'b',
): string | undefined {
  const picture = lookUp(pictures, tripDir)
  return picture && `assets:${picture[size]}`
}
