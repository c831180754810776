// The records of a claim: their texts, their order, and whether they all have the same cost department.
import { isOneOf } from '#domain/codes/code'
import { CostKind, journeyKinds } from '#domain/codes/lines'
import { readDate, timestamp } from '#domain/dates'
import type { PassedLine } from '#domain/records/line'
import { dates } from '@/shared/business/dates'
import { directionPicture, routeText } from '@/shared/business/routes'

const { durationDay, formatDate, getWeek } = dates

const isStay = ({ reimItem }: PassedLine) => reimItem === CostKind.stay

/**
 * Returns the names of a record's consumers as one text, each followed by a space: "张三 李四 ". Returns `""` if the
 * record has no consumers yet.
 */
export const namesOf = ({ retinues }: Pick<PassedLine, 'retinues'>): string =>
  (retinues ?? []).map(({ userName }) => userName && `${userName} `).join('')

interface LineTexts {
  /** 2024-05-06 周一, or 2024-05-06 共2晚 for a hotel stay; "" if the record has no date */
  date: string
  /** the route, such as 北京-上海, or the city of a hotel stay; `undefined` for other records, such as meals */
  place?: string
  /** the picture for a hotel stay or for the direction of a journey; `undefined` for other records */
  trip?: string
}

/** Returns props of the widget `list-check-item` for a record. */
export function lineTexts(line: PassedLine): LineTexts {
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

const dateOf = (line: PassedLine) => timestamp(readDate(isStay(line) ? line.startDate : line.lineDate))

/** Returns the records sorted by date, the oldest first. Hotel stays count by their first day. */
export const byDate = <Line extends PassedLine>(lines: readonly Line[]): Line[] =>
  [...lines].sort((one, other) => (dateOf(one) < dateOf(other) ? -1 : Number(dateOf(one) > dateOf(other))))

/**
 * Returns whether all these records have the same cost department, as a claim requires. Also true if no record has a
 * department.
 */
export const areOfOneDepartment = (lines: readonly PassedLine[]): boolean =>
  new Set(lines.map(({ acntDeptId }) => acntDeptId || '')).size <= 1
