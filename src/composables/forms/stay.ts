// The days of a hotel stay, and how a choice in the calendar changes them.
import { addDays, dayText, readDate } from '@/shared/utils/dates'

export interface Stay {
  /** the day of arrival, yyyy-MM-dd */
  start: string
  /** the day of departure, yyyy-MM-dd */
  end: string
}

/**
 * Returns the hotel stay after the user has picked its days in the calendar. `former` is the stay before that. If the
 * picked departure isn't after the picked arrival, `error` is the message for the user. The returned stay then has the
 * picked arrival, and the departure of `former`, or the next day if that departure is too early.
 */
export function settleStay(former: Stay, { start, end }: Stay): { stay: Stay; error?: string } {
  if (end > start) return { stay: { start, end } }
  const nextDay = dayText(addDays(readDate(start), 1))
  return {
    stay: { start, end: former.end > start ? former.end : nextDay },
    error: end === start ? '离店时间不能和入住时间相同' : '离店时间不能早于入住时间',
  }
}
