import type { SentForm } from '../records/shared'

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
