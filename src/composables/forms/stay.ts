// The days of a hotel stay, and how a choice in the calendar changes them.
import { addDays, dayText, readDate } from '@/shared/utils/dates'

export interface Stay {
  /** the day of arrival, yyyy-MM-dd */
  start: string
  /** the day of departure, yyyy-MM-dd */
  end: string
}

/**
 * Returns the hotel stay after the user has picked the days `start` and `end` in the calendar. If `end` isn't after
 * `start`, `error` is a message for the user, and the returned stay has another `end`: that of `former`, the stay
 * before the choice. If that isn't after `start` either, the stay is for one night.
 */
export function settleStay(former: Stay, { start, end }: Stay): { stay: Stay; error?: string } {
  if (end > start) return { stay: { start, end } }
  const nextDay = dayText(addDays(readDate(start), 1))
  return {
    stay: { start, end: former.end > start ? former.end : nextDay },
    error: end === start ? '离店时间不能和入住时间相同' : '离店时间不能早于入住时间',
  }
}
