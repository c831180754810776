// The texts and the validation of a trip's journeys.
import { TripDirection, TripMethod } from '#domain/codes/trips'
import type { TripDraft } from '#domain/records/trip'
import { directionPicture, routeText } from '@/shared/business/routes'

const vehicles: Record<TripMethod, string> = {
  [TripMethod.plane]: '飞机',
  [TripMethod.train]: '火车',
  [TripMethod.car]: '汽车',
}

/** Returns the props of the widget `list-travel-item` for a journey, which may be incomplete. */
export const journeyRow = (journey: TripDraft) => ({
  icon: directionPicture(journey.tripDir, 's'),
  date: journey.startTime?.slice(0, 10) ?? '',
  type: journey.tripMethod && vehicles[journey.tripMethod],
  travel: routeText(journey.startCityName, journey.destCityName),
})

/** Returns the preset direction of a new journey: first the way there, then the way back, then one in between. */
export function nextDirection(journeys: TripDraft[]): TripDirection {
  const has = (direction: TripDirection) => journeys.some((journey) => journey.tripDir === direction)
  if (!has(TripDirection.there)) return TripDirection.there
  return has(TripDirection.back) ? TripDirection.between : TripDirection.back
}

const { there, back, between } = TripDirection
// The order of a trip's journeys: first the way there, then the journeys in between, then the way back. `error` is the
// message if two journeys are in the wrong order.
const orderRules: Record<TripDirection, { other: TripDirection; otherIsLater: boolean; error: string }[]> = {
  [there]: [
    { other: back, otherIsLater: true, error: '返程时间不能早于去程时间' },
    { other: between, otherIsLater: true, error: '中转时间不能早于去程时间' },
  ],
  [back]: [
    { other: there, otherIsLater: false, error: '返程时间不能早于去程时间' },
    { other: between, otherIsLater: false, error: '返程时间不能早于中转时间' },
  ],
  [between]: [
    { other: there, otherIsLater: false, error: '中转时间不能早于去程时间' },
    { other: back, otherIsLater: true, error: '中转时间不能晚于返程时间' },
  ],
}

/**
 * Returns a validation error if the date (yyyy-MM-dd) of a journey is in the wrong order: the way there must come
 * first, and the way back last. Two journeys can be on the same day.
 *
 * `journeys` are the other journeys of the application. If several have the same direction, only the first one counts.
 */
export function containTrip(
  journeys: TripDraft[],
  direction: TripDirection,
  date: string,
): string | undefined {
  return orderRules[direction]?.find(({ other, otherIsLater }) => {
    const compared = journeys.find((journey) => journey.tripDir === other)?.startTime?.slice(0, 10)
    if (!compared) return false
    return otherIsLater ? date > compared : compared > date
  })?.error
}

/** Returns the first validation error of `journey`. `journeys` are all journeys, including this one. */
export function validateJourney(journeys: TripDraft[], journey: TripDraft | undefined): string | undefined {
  if (!journey?.startCity) return '请选择出发地'
  if (!journey.destCity) return '请选择目的地'
  if (!journey.startTime) return '请选择出发日期'
  if (!journey.tripMethod) return '请选择出行方式'
  return containTrip(
    journeys.filter((other) => other !== journey),
    journey.tripDir,
    journey.startTime.slice(0, 10),
  )
}

/**
 * Returns whether a journey in between is still empty. The user may have added its card by mistake, and can't remove it:
 * leave it out when the journeys are saved.
 */
export const isUnused = ({ tripDir, startCity, destCity, startTime, tripMethod }: TripDraft): boolean =>
  tripDir === between && !startCity && !destCity && !startTime && !tripMethod

/** Returns which of the required directions, `there` and `back`, the journeys have. */
export const directionsOf = (journeys: TripDraft[]): TripDirection[] =>
  [there, back].filter((direction) => journeys.some((journey) => journey.tripDir === direction))

function validateDirections(journeys: TripDraft[], required: TripDirection[]): string | undefined {
  const missing = required.find((direction) => !directionsOf(journeys).includes(direction))
  return missing && `请先添加对应的${missing === there ? '去程' : '返程'}信息`
}

/**
 * Validates the journeys of an application before they are saved: they must include the way there and the way back, and
 * the last one must be valid. The editor has validated each of the others when the user added the next.
 */
export function validateJourneys(journeys: TripDraft[]): string | undefined {
  if (!journeys.length) return '请先添加对应的去返程信息'
  return validateDirections(journeys, [there, back]) ?? validateJourney(journeys, journeys.at(-1))
}

/**
 * Validates a single journey that the user has edited. The edit mustn't remove the only way there or the only way back:
 * `before` is the result of `directionsOf` before the edit. `journeys` are all journeys, including the edited one.
 */
export const validateEditedJourney = (
  journeys: TripDraft[],
  edited: TripDraft,
  before: TripDirection[],
): string | undefined => validateJourney(journeys, edited) ?? validateDirections(journeys, before)
