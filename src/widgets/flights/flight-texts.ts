// The props of the widgets that show one flight. Pages pass finished texts: the widgets don't format them.
import type { Booleanish } from '@/phone'

/** The props of the cards that look like a ticket, such as `flight-two-header`. */
export interface TicketTexts {
  startcity?: string
  destcity?: string
  duration?: string
  starttime?: string
  endtime?: string
  /** how many days after the departure the flight arrives */
  days?: number | string
  /** the airport and terminal of departure: 首都机场T2 */
  startplace?: string
  /** the airport and terminal of arrival */
  destplace?: string
  /** 经停 if the flight has a stop */
  stopover?: string
  date?: string
  /** the class of the cabin: 经济舱 */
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
  /** the space above the times */
  paddingtop?: number | string
  /** the airport and terminal of departure: 首都机场T2 */
  startplace?: string
  /** the airport and terminal of arrival */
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
