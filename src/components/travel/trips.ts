// The trips of an application: their texts, and the rules of the trip editor. The editor shows each trip as a card.
import { directionPicture, routeText } from '@/shared/business/routes'
import { TripDirection, TripMethod } from '@/shared/codes/trips'
import type { TripDraft } from '@/shared/records/trip'

const vehicles: Record<TripMethod, string> = {
  [TripMethod.plane]: '飞机',
  [TripMethod.train]: '火车',
  [TripMethod.car]: '汽车',
}

/** Returns the props of `list-travel-item` for a trip. */
export const tripTexts = (trip: TripDraft) => ({
  icon: directionPicture(trip.tripDir, 's'),
  date: trip.startTime?.slice(0, 10) ?? '',
  type: trip.tripMethod && vehicles[trip.tripMethod],
  travel: routeText(trip.startCityName, trip.destCityName),
})

/** Returns the direction for a new trip: the first trip goes there, the next one back, all others are in between. */
export function nextDirection(trips: TripDraft[]): TripDirection {
  const has = (direction: TripDirection) => trips.some((trip) => trip.tripDir === direction)
  if (!has(TripDirection.there)) return TripDirection.there
  return has(TripDirection.back) ? TripDirection.between : TripDirection.back
}

// For each direction: the directions with which its date is compared, whether those trips must follow or precede it,
// and the error if they don't.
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
 * Returns the validation error if a trip of this direction can't start on `date` (yyyy-MM-dd), or `undefined`. `trips`
 * are the application's other trips: only the first one of each direction is compared.
 */
export function containTrip(trips: TripDraft[], direction: TripDirection, date: string): string | undefined {
  return order[direction]?.find(({ other, mustFollow }) => {
    const compared = trips.find((trip) => trip.tripDir === other)?.startTime?.slice(0, 10)
    if (!compared) return false
    return mustFollow ? date > compared : compared > date
  })?.error
}

/** Returns the first validation error of the trip `card`, or `undefined`. `trips` are all trips of the application. */
export function validateTripCard(trips: TripDraft[], card: TripDraft | undefined): string | undefined {
  if (!card?.startCity) return '请选择出发地'
  if (!card.destCity) return '请选择目的地'
  if (!card.startTime) return '请选择出发日期'
  if (!card.tripMethod) return '请选择出行方式'
  return containTrip(
    trips.filter((trip) => trip !== card),
    card.tripDir,
    card.startTime.slice(0, 10),
  )
}

/** Returns the directions that the trips have: there, back or both. Trips in between don't count. */
export const directionsOf = (trips: TripDraft[]): TripDirection[] =>
  [there, back].filter((direction) => trips.some((trip) => trip.tripDir === direction))

/** Returns the error if one of the required directions is missing among the trips. */
function missingDirection(trips: TripDraft[], required: TripDirection[]): string | undefined {
  const missing = required.find((direction) => !directionsOf(trips).includes(direction))
  return missing && `请先添加对应的${missing === there ? '去程' : '返程'}信息`
}

/**
 * Returns why a whole list of trips can't be saved, or `undefined`. Only the last trip is validated: each of the others
 * was validated when the next one was added.
 */
export function validateTrips(trips: TripDraft[]): string | undefined {
  if (!trips.length) return '请先添加对应的去返程信息'
  return missingDirection(trips, [there, back]) ?? validateTripCard(trips, trips.at(-1))
}

/**
 * Returns why a trip that is edited alone can't be saved, or `undefined`. `before` are the directions that the trips
 * had before: none of them may be lost.
 */
export const validateEditedTrip = (
  trips: TripDraft[],
  edited: TripDraft,
  before: TripDirection[],
): string | undefined => validateTripCard(trips, edited) ?? missingDirection(trips, before)
