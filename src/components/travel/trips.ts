// The rules of an application's trips: how they are shown, what a card needs and how their dates must follow.
import type { Trip } from '@/shared/records/trip'

/** A trip in a form: it may not be saved yet, and carries what is shown of it. */
export interface TripRow extends Partial<Trip> {
  tripDir: string
  trip?: string
  method?: string
  /** places in the pickers of direction and vehicle */
  tripIndex?: number
  methodIndex?: number
  icon?: string
  date?: string
  travel?: string
}

const directions: Record<string, { name: string; icon: string } | undefined> = {
  '1': { name: '去程', icon: 'assets:forth_s.png' },
  '2': { name: '返程', icon: 'assets:back_s.png' },
  '3': { name: '中转', icon: 'assets:transfer_s.png' },
}
const vehicles: Record<string, string | undefined> = { '1': '飞机', '2': '火车', '3': '汽车' }

const getTripIcon = (tripDir: string | undefined) => directions[tripDir ?? '']
const getTripMethod = (tripMethod: string | undefined) => vehicles[tripMethod ?? '']

/** Lays beside a trip what lists and forms show of it. */
export function withDisplay(trip: TripRow): TripRow {
  const direction = getTripIcon(trip.tripDir)
  return {
    ...trip,
    icon: direction?.icon,
    trip: direction?.name,
    method: getTripMethod(trip.tripMethod),
    date: trip.startTime?.slice(0, 10) ?? '',
    travel: `${trip.startCityName}-${trip.destCityName}`,
    tripIndex: Number(trip.tripDir) - 1,
    methodIndex: Number(trip.tripMethod) - 1,
  }
}

/** What the server gets of a trip: never what is only shown. */
export function withoutDisplay(row: TripRow): Partial<Trip> {
  const {
    trip: _1,
    method: _2,
    tripIndex: _3,
    methodIndex: _4,
    icon: _5,
    date: _6,
    travel: _7,
    ...record
  } = row
  return record
}

/** The direction that a new card takes: first there, then back, then in between. */
export function nextDirection(trips: TripRow[]): string {
  const has = (direction: string) => trips.some((trip) => trip.tripDir === direction)
  if (!has('1')) return '1'
  return has('2') ? '3' : '2'
}

// For each direction: whom its date is compared with, who must not be later, and what is said otherwise.
const order: Record<string, { other: string; mustFollow: boolean; refusal: string }[]> = {
  '1': [
    { other: '2', mustFollow: true, refusal: '返程时间不能早于去程时间' },
    { other: '3', mustFollow: true, refusal: '中转时间不能早于去程时间' },
  ],
  '2': [
    { other: '1', mustFollow: false, refusal: '返程时间不能早于去程时间' },
    { other: '3', mustFollow: false, refusal: '返程时间不能早于中转时间' },
  ],
  '3': [
    { other: '1', mustFollow: false, refusal: '中转时间不能早于去程时间' },
    { other: '2', mustFollow: true, refusal: '中转时间不能晚于返程时间' },
  ],
}

/** What speaks against a date for a trip of this direction; only the first trip of each other one counts. */
export function containTrip(trips: TripRow[], direction: string, date: string): string | undefined {
  return order[direction]?.find(({ other, mustFollow }) => {
    const compared = trips.find((trip) => trip.tripDir === other)?.startTime?.slice(0, 10)
    if (!compared) return false
    return mustFollow ? date > compared : compared > date
  })?.refusal
}

/** The first thing that a card lacks. */
export function checkCard(trips: TripRow[], card: TripRow | undefined): string | undefined {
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
export const waysOf = (trips: TripRow[]): string[] =>
  ['1', '2'].filter((way) => trips.some((trip) => trip.tripDir === way))

/** Which of the ways isn't among the trips. */
function missingWay(trips: TripRow[], ways: string[]): string | undefined {
  const missing = ways.find((way) => !waysOf(trips).includes(way))
  return missing && `请先添加对应的${getTripIcon(missing)?.name}信息`
}

/** What keeps a whole list from being saved. */
export function checkTrips(trips: TripRow[]): string | undefined {
  if (!trips.length) return '请先添加对应的去返程信息'
  return missingWay(trips, ['1', '2']) ?? checkCard(trips, trips.at(-1))
}

/** What keeps one trip from being saved by itself: it may not take away a way that the list had before. */
export const checkEdited = (trips: TripRow[], edited: TripRow, ways: string[]): string | undefined =>
  checkCard(trips, edited) ?? missingWay(trips, ways)
