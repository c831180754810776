// The days of a stay, and which choice in a calendar makes one.
import { addDays, dayText, readDate } from '@/shared/utils/dates'

export interface Stay {
  /** the first day, and the day of departure; yyyy-MM-dd */
  start: string
  end: string
}

/**
 * The stay after a choice in the calendar. A departure that can't be is refused with its reason: the new arrival
 * holds all the same, and moves the former departure where it has to.
 */
export function settleStay(former: Stay, { start, end }: Stay): { stay: Stay; error?: string } {
  if (end > start) return { stay: { start, end } }
  const next = dayText(addDays(readDate(start), 1))
  return {
    stay: { start, end: former.end > start ? former.end : next },
    error: end === start ? '离店时间不能和入住时间相同' : '离店时间不能早于入住时间',
  }
}
