import type { CodeOf } from './code'

/** The kinds of messages (code table BIZ_TYPE). */
export const MessageKind = {
  /** An application waits for the user's decision. */
  task: 'ASSIGNMENT',
  /** The state of the user's own application has changed. */
  progress: 'APPLY_PROGRESS',
  system: 'SYS',
  systemFault: 'SYS_ERR',
  /** an announcement */
  notice: 'BULLETIN',
} as const
export type MessageKind = CodeOf<typeof MessageKind>

/** The kind of application or order that a message is about. */
export const Subject = {
  loan: 'LOAN',
  claim: 'REIM',
  matter: 'MATTER',
  quota: 'QUOTA',
  flight: 'FLIGHT',
  flightChange: 'FLIGHT_CHANGE',
  hotel: 'HOTEL',
} as const
export type Subject = CodeOf<typeof Subject>

export const ReadState = { unread: '0', read: '1' } as const
export type ReadState = CodeOf<typeof ReadState>
