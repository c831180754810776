// The records of a claim: what it shows of each, their order, and what they must have in common.
import type { Business } from '@/shared/business'
import { directionPicture, routeText } from '@/shared/business/routes'
import { isOneOf } from '@/shared/codes/code'
import { CostKind, journeys } from '@/shared/codes/lines'
import type { PassedLine } from '@/shared/records/line'

type Texts = Pick<Business, 'durationDay' | 'formatDate' | 'getWeek'>

const isStay = ({ reimItem }: PassedLine) => reimItem === CostKind.stay

/** Who has caused the cost: a noted record may have nobody yet. */
export const namesOf = ({ retinues }: Pick<PassedLine, 'retinues'>): string =>
  (retinues ?? []).map(({ userName }) => userName && `${userName} `).join('')

/** Where and when the money was spent, each as far as this kind of consumption has it. */
export function lineTexts(line: PassedLine, { durationDay, formatDate, getWeek }: Texts) {
  const { reimItem, tripDir, startPoint, endPoint, travelCity, startDate, endDate, lineDate } = line
  if (isStay(line)) {
    const nights = startDate && endDate ? ` 共${durationDay(startDate, endDate)}晚` : ''
    return { trip: 'assets:live_s.png', place: travelCity, date: formatDate(startDate) + nights }
  }
  const isJourney = isOneOf(reimItem, ...journeys)
  const hasRoute = isJourney || (reimItem === CostKind.localTravel && !!startPoint && !!endPoint)
  return {
    trip: isJourney ? directionPicture(tripDir, 's') : undefined,
    place: hasRoute ? routeText(startPoint, endPoint) : undefined,
    date: lineDate ? `${formatDate(lineDate)} ${getWeek(lineDate)}` : '',
  }
}

const dateOf = (line: PassedLine) => (isStay(line) ? line.startDate : line.lineDate) ?? ''

/** In the order in which the money was spent. */
export const byDate = <Line extends PassedLine>(lines: readonly Line[]): Line[] =>
  [...lines].sort((one, other) => (dateOf(one) < dateOf(other) ? -1 : Number(dateOf(one) > dateOf(other))))

/** One department bears the cost of a whole claim. */
export const areOfOneDepartment = (lines: readonly PassedLine[]): boolean =>
  new Set(lines.map(({ acntDeptId }) => acntDeptId || '')).size <= 1
