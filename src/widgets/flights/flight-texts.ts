// The props of the widgets that show one flight. Pages pass finished texts: the widgets don't format them.
import type { Booleanish } from '@/phone'

/**
 * The props of the cards that look like a ticket: `flight-two-header`, `flight-three-header` and `flight-go-header`.
 */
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
  /** airline and number of the flight: 东晨XA1303 */
  flyno?: string
  /** the type of the plane: 中型机 */
  flytype?: string
  foods?: string
}

/** The props of the headers that show a flight in three columns: `flight-one-header` and `fly-header`. */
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
  /** how many days after the departure the flight arrives */
  days?: number | string
  /** airline and number of the flight: 东晨XA1303 */
  flyname?: string
  /** despite its name, the type of the plane: 中型机 */
  flyno?: string
  food?: string
}
