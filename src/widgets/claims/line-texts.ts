// What a claim shows of one of its records.
import type { Business } from '@/shared/business'
import type { HandedLine } from '@/shared/records/line'
import { dayText, readDate } from '@/shared/utils/dates'

type Texts = Pick<Business, 'durationDay' | 'formatDate' | 'getWeek'>

const directions: Record<string, string | undefined> = {
  '1': 'assets:forth_s.png',
  '2': 'assets:back_s.png',
  '3': 'assets:transfer_s.png',
}

/** The day of a date that may have a time, or may not be there. */
export const dayOf = (text: string | undefined): string => (text ? dayText(readDate(text)) : '')

const isStay = ({ reimItem }: HandedLine) => reimItem === '30'

/** Where and when the money was spent, each as far as this kind of consumption has it. */
export function lineTexts(line: HandedLine, { durationDay, formatDate, getWeek }: Texts) {
  const { reimItem, tripDir, startPoint, endPoint, travelCity, startDate, endDate, lineDate } = line
  if (isStay(line)) {
    const nights = startDate && endDate ? ` 共${durationDay(startDate, endDate)}晚` : ''
    return { trip: 'assets:live_s.png', place: travelCity, date: formatDate(startDate) + nights }
  }
  const isJourney = ['11', '12', '13'].includes(reimItem)
  const hasRoute = isJourney || (reimItem === '19' && !!startPoint && !!endPoint)
  return {
    trip: isJourney ? directions[tripDir] : undefined,
    place: hasRoute ? `${startPoint}-${endPoint}` : undefined,
    date: lineDate ? `${formatDate(lineDate)} ${getWeek(lineDate)}` : '',
  }
}

const dateOf = (line: HandedLine) => (isStay(line) ? line.startDate : line.lineDate) ?? ''

/** In the order in which the money was spent. */
export const byDate = <Line extends HandedLine>(lines: readonly Line[]): Line[] =>
  lines.toSorted((one, other) => (dateOf(one) < dateOf(other) ? -1 : Number(dateOf(one) > dateOf(other))))
