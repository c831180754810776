// The rules of an application's trips: how they are shown, what a card needs and how their dates must follow.
import { directionPicture, routeText } from '@/shared/business/routes'
import { TripDirection, TripMethod } from '@/shared/codes/trips'
import type { TripDraft } from '@/shared/records/trip'

const vehicles: Record<TripMethod, string> = {
  [TripMethod.plane]: '飞机',
  [TripMethod.train]: '火车',
  [TripMethod.car]: '汽车',
}

/** What `list-travel-item` shows of a trip. */
export const tripTexts = (trip: TripDraft) => ({
  icon: directionPicture(trip.tripDir, 's'),
  date: trip.startTime?.slice(0, 10) ?? '',
  type: trip.tripMethod && vehicles[trip.tripMethod],
  travel: routeText(trip.startCityName, trip.destCityName),
})

/** The direction that a new card takes: first there, then back, then in between. */
export function nextDirection(trips: TripDraft[]): TripDirection {
  const has = (direction: TripDirection) => trips.some((trip) => trip.tripDir === direction)
  if (!has(TripDirection.there)) return TripDirection.there
  return has(TripDirection.back) ? TripDirection.between : TripDirection.back
}

// For each direction: whom its date is compared with, who must not be later, and what is said otherwise.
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

/** What speaks against a date for a trip of this direction; only the first trip of each other one counts. */
export function containTrip(trips: TripDraft[], direction: TripDirection, date: string): string | undefined {
  return order[direction]?.find(({ other, mustFollow }) => {
    const compared = trips.find((trip) => trip.tripDir === other)?.startTime?.slice(0, 10)
    if (!compared) return false
    return mustFollow ? date > compared : compared > date
  })?.error
}

/** The first thing that a card lacks. */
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

/** Of the ways there and back, those that are among the trips. */
export const directionsOf = (trips: TripDraft[]): TripDirection[] =>
  [there, back].filter((way) => trips.some((trip) => trip.tripDir === way))

/** Which of the ways isn't among the trips. */
function missingDirection(trips: TripDraft[], ways: TripDirection[]): string | undefined {
  const missing = ways.find((way) => !directionsOf(trips).includes(way))
  return missing && `请先添加对应的${missing === there ? '去程' : '返程'}信息`
}

/** What keeps a whole list from being saved. */
export function validateTrips(trips: TripDraft[]): string | undefined {
  if (!trips.length) return '请先添加对应的去返程信息'
  return missingDirection(trips, [there, back]) ?? validateTripCard(trips, trips.at(-1))
}

/** What keeps one trip from being saved by itself: it may not take away a way that the list had before. */
export const validateEditedTrip = (
  trips: TripDraft[],
  edited: TripDraft,
  ways: TripDirection[],
): string | undefined => validateTripCard(trips, edited) ?? missingDirection(trips, ways)
