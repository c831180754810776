// The records of a claim: their texts, their order, and the rule that they have the same department.
import type { Business } from '@/shared/business'
import { directionPicture, routeText } from '@/shared/business/routes'
import { isOneOf } from '@/shared/codes/code'
import { CostKind, journeyKinds } from '@/shared/codes/lines'
import type { PassedLine } from '@/shared/records/line'

type Texts = Pick<Business, 'durationDay' | 'formatDate' | 'getWeek'>

const isStay = ({ reimItem }: PassedLine) => reimItem === CostKind.stay

/**
 * Returns the names of a record's consumers as one text, each followed by a space. Returns `""` if the record has none
 * yet.
 */
export const namesOf = ({ retinues }: Pick<PassedLine, 'retinues'>): string =>
  (retinues ?? []).map(({ userName }) => userName && `${userName} `).join('')

/**
 * Returns the `place`, the `date` and the picture of a record, as props of `list-check-item`. `place` is the city of a
 * hotel stay, or the route of a journey or of local travel. Other kinds of cost have none.
 */
export function lineTexts(line: PassedLine, { durationDay, formatDate, getWeek }: Texts) {
  const { reimItem, tripDir, startPoint, endPoint, travelCity, startDate, endDate, lineDate } = line
  if (isStay(line)) {
    const nights = startDate && endDate ? ` 共${durationDay(startDate, endDate)}晚` : ''
    return { trip: 'assets:live_s.png', place: travelCity, date: formatDate(startDate) + nights }
  }
  const isJourney = isOneOf(reimItem, ...journeyKinds)
  const hasRoute = isJourney || (reimItem === CostKind.localTravel && !!startPoint && !!endPoint)
  return {
    trip: isJourney ? directionPicture(tripDir, 's') : undefined,
    place: hasRoute ? routeText(startPoint, endPoint) : undefined,
    date: lineDate ? `${formatDate(lineDate)} ${getWeek(lineDate)}` : '',
  }
}

const dateOf = (line: PassedLine) => (isStay(line) ? line.startDate : line.lineDate) ?? ''

/** Returns the records sorted by date, the oldest first. Hotel stays count by their first day. */
export const byDate = <Line extends PassedLine>(lines: readonly Line[]): Line[] =>
  [...lines].sort((one, other) => (dateOf(one) < dateOf(other) ? -1 : Number(dateOf(one) > dateOf(other))))

/** Whether one department bears the cost of all records: a claim can't have several departments. */
export const areOfOneDepartment = (lines: readonly PassedLine[]): boolean =>
  new Set(lines.map(({ acntDeptId }) => acntDeptId || '')).size <= 1
