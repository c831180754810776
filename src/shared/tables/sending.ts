// Storage keys of submitted forms whose outcome isn't known yet. A page can be closed before the response comes.
import type { SentForm } from '../records/shared'

/** The storage key for each kind of form. Forms may stay there while the client is updated: never rename a key. */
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

/** The pending form of each kind, by its storage key. */
export type SendingStorage = Record<(typeof sentKeys)[SentKind], SentForm>
