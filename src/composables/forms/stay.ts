// The days of a hotel stay, and how a choice in the calendar changes them.
import { addDays, dayText, readDate } from '@/shared/utils/dates'

export interface Stay {
  /** the day of arrival, yyyy-MM-dd */
  start: string
  /** the day of departure, yyyy-MM-dd */
  end: string
}

/**
 * Returns the stay after a choice in the calendar. If the chosen departure isn't after the arrival, `error` says so to
 * the user. The chosen arrival counts all the same, with the former departure, or with the next day if that is too
 * early.
 */
export function settleStay(former: Stay, { start, end }: Stay): { stay: Stay; error?: string } {
  if (end > start) return { stay: { start, end } }
  const nextDay = dayText(addDays(readDate(start), 1))
  return {
    stay: { start, end: former.end > start ? former.end : nextDay },
    error: end === start ? '离店时间不能和入住时间相同' : '离店时间不能早于入住时间',
  }
}
