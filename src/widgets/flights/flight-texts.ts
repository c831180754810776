// The props of the widgets that show one flight. Pages pass each text as it is shown.
import type { Booleanish } from '@/phone'

/** For cards that look like a ticket. */
export interface TicketTexts {
  startcity?: string
  destcity?: string
  duration?: string
  starttime?: string
  endtime?: string
  /** how many days after the departure the flight arrives */
  days?: number | string
  startplace?: string
  destplace?: string
  stopover?: string
  date?: string
  flyclass?: string
  flyno?: string
  flytype?: string
  foods?: string
}

/** For headers with three columns. */
export interface ColumnTexts {
  showdate?: Booleanish
  startdate?: string
  enddate?: string
  starttime?: string
  endtime?: string
  /** space above the times */
  paddingtop?: number | string
  startplace?: string
  endplace?: string
  duration?: string
  days?: number | string
  flyname?: string
  /** type of the plane */
  flyno?: string
  food?: string
}
