// What is on its way to the server, noted until its outcome is known: its page can be gone before the answer comes.
import type { SentForm } from '../records/shared'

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

/** Records under their storage key. */
export type SendingStorage = Record<(typeof sentKeys)[SentKind], SentForm>
