// What pages tell the widgets that draw one flight. Every text comes ready to be shown.

import type { Booleanish } from '@/phone'

/** For the cards that look like a ticket. */
export interface TicketTexts {
  startcity?: string
  destcity?: string
  duration?: string
  starttime?: string
  endtime?: string
  /** how many days after the departure it arrives */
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

/** For the headers in three columns. */
export interface ColumnTexts {
  showdate?: Booleanish
  startdate?: string
  enddate?: string
  starttime?: string
  endtime?: string
  /** room above the times */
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
