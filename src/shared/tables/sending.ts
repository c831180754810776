// Storage keys of submitted forms whose outcome isn't known yet. A page can be closed before the response comes.
import type { SentForm } from '../records/shared'

/**
 * The storage key of the pending form of each kind. Never rename a key: a form may still be pending when the client is
 * updated.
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

/** The forms that were sent and whose outcome isn't known yet, by their storage keys. */
export type SendingStorage = Record<(typeof sentKeys)[SentKind], SentForm>
