// The journeys of a trip application, which the server calls trips: their texts, and the rules of their editor, the
// page `add-trip`.
import { directionPicture, routeText } from '@/shared/business/routes'
import { TripDirection, TripMethod } from '@/shared/codes/trips'
import type { TripDraft } from '@/shared/records/trip'

const vehicles: Record<TripMethod, string> = {
  [TripMethod.plane]: '飞机',
  [TripMethod.train]: '火车',
  [TripMethod.car]: '汽车',
}

/** Returns a journey's date, vehicle and route and the picture of its direction, as props of `list-travel-item`. */
export const journeyRow = (journey: TripDraft) => ({
  icon: directionPicture(journey.tripDir, 's'),
  date: journey.startTime?.slice(0, 10) ?? '',
  type: journey.tripMethod && vehicles[journey.tripMethod],
  travel: routeText(journey.startCityName, journey.destCityName),
})

/**
 * Returns the direction that a new journey gets: there if no journey has this direction yet, then back, and in between
 * once both exist.
 */
export function nextDirection(journeys: TripDraft[]): TripDirection {
  const has = (direction: TripDirection) => journeys.some((journey) => journey.tripDir === direction)
  if (!has(TripDirection.there)) return TripDirection.there
  return has(TripDirection.back) ? TripDirection.between : TripDirection.back
}

// The order of the dates. For each direction: the `other` directions to compare with, whether those journeys must
// follow this one or precede it, and the error if they don't.
const { there, back, between } = TripDirection
const order: Record<TripDirection, { other: TripDirection; mustFollow: boolean; error: string }[]> = {
  [there]: [
    { other: back, mustFollow: true, error: '返程时间不能早于去程时间' },
    { other: between, mustFollow: true, error: '中转时间不能早于去程时间' },
  ],
  [back]: [
    { other: there, mustFollow: false, error: '返程时间不能早于去程时间' },
    { other: between, mustFollow: false, error: '返程时间不能早于中转时间' },
  ],
  [between]: [
    { other: there, mustFollow: false, error: '中转时间不能早于去程时间' },
    { other: back, mustFollow: true, error: '中转时间不能晚于返程时间' },
  ],
}

/**
 * Returns the validation error if a journey of this direction can't be on `date` (yyyy-MM-dd), for example because the
 * way back would be earlier than the way there. Otherwise `undefined`. `journeys` are the other journeys of the
 * application. Only the first one of each direction is compared.
 */
export function containTrip(
  journeys: TripDraft[],
  direction: TripDirection,
  date: string,
): string | undefined {
  return order[direction]?.find(({ other, mustFollow }) => {
    const compared = journeys.find((journey) => journey.tripDir === other)?.startTime?.slice(0, 10)
    if (!compared) return false
    return mustFollow ? date > compared : compared > date
  })?.error
}

/**
 * Returns the first validation error of `journey`, or `undefined`. `journeys` are all journeys of the application: the
 * date must fit theirs.
 */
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

/** Returns which of the directions there and back the journeys have. Journeys in between don't count. */
export const directionsOf = (journeys: TripDraft[]): TripDirection[] =>
  [there, back].filter((direction) => journeys.some((journey) => journey.tripDir === direction))

/** Returns the error if the journeys lack one of the required directions, or `undefined`. */
function missingDirection(journeys: TripDraft[], required: TripDirection[]): string | undefined {
  const missing = required.find((direction) => !directionsOf(journeys).includes(direction))
  return missing && `请先添加对应的${missing === there ? '去程' : '返程'}信息`
}

/**
 * Returns why the journeys of an application can't be saved, or `undefined`: the way there or back is missing, or the
 * last journey is invalid. The others were validated when the next one was added.
 */
export function validateJourneys(journeys: TripDraft[]): string | undefined {
  if (!journeys.length) return '请先添加对应的去返程信息'
  return missingDirection(journeys, [there, back]) ?? validateJourney(journeys, journeys.at(-1))
}

/**
 * Returns why a journey that was edited alone can't be saved, or `undefined`: it is invalid, or the application has
 * lost a direction. `journeys` are all journeys of the application, with the edited one. `before` are the directions
 * that they had before.
 */
export const validateEditedJourney = (
  journeys: TripDraft[],
  edited: TripDraft,
  before: TripDirection[],
): string | undefined => validateJourney(journeys, edited) ?? missingDirection(journeys, before)
