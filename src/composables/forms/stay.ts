// The days of a hotel stay, and how a choice in the calendar changes them.
import { addDays, dayText, readDate } from '#domain/dates'

export interface Stay {
  /** the day of arrival, yyyy-MM-dd */
  start: string
  /** the day of departure, yyyy-MM-dd */
  end: string
}

/**
 * Validates the hotel stay that the user has picked in the calendar, and returns it as `stay`.
 *
 * If the picked `end` isn't after `start`, the result has an `error` for the user, and `stay` gets the `end` of the
 * previous stay, `former`. If this `end` isn't after `start` either, `stay` ends on the day after `start`.
 */
export function settleStay(former: Stay, { start, end }: Stay): { stay: Stay; error?: string } {
  if (end > start) return { stay: { start, end } }
  const nextDay = dayText(addDays(readDate(start), 1))
  return {
    stay: { start, end: former.end > start ? former.end : nextDay },
    error: end === start ? '离店时间不能和入住时间相同' : '离店时间不能早于入住时间',
  }
}
