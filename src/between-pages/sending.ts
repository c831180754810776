/**
 * The storage keys of pending forms, by the kind of form. Never rename a key: a form may still be pending when the
 * client is updated.
 */
export const sentKeys = {
  loan: 'sent-loan',
  claim: 'sent-claim',
  trip: 'sent-trip',
  matter: 'sent-matter',
  quota: 'sent-quota',
  flight: 'sent-flight',
  rech: 'sent-rech',
  room: 'sent-room',
  record: 'sent-record',
  payment: 'sent-payment',
} as const
export type SentKind = keyof typeof sentKeys

/** The pending submissions, by storage key: forms that were sent and whose outcome isn't known yet. */
export type SendingStorage = Record<(typeof sentKeys)[SentKind], SentForm>

export interface SendingChannels {
  /** The server may have changed a row that lists show. The message is the row's id. */
  changedRow: string
}

/**
 * A form that was submitted and whose outcome isn't known yet. Never rename a field: the form may have been stored by
 * an earlier version of the client.
 */
export interface SentForm {
  /** the form's serial number, or the time of submission if this kind of form has no number */
  no: string
  /** the form's contents as JSON, by which a retry is recognised; "" for consumption records and payments */
  text: string
  /** when the form was sent, in milliseconds */
  time: number
  /** true if the request can no longer reach the server: there was a response, or the phone was offline */
  isAnswered?: boolean
  /** true if the user has already been told that the outcome is unknown */
  isTold?: boolean
  /** number of the flight order whose tickets are changed or refunded; missing for other forms */
  of?: string
}
