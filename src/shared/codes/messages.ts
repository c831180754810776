// Messages to the user.
import type { CodeOf } from './code'

/** BIZ_TYPE: something to decide, news of an own application, two kinds of the system's own news, an announcement */
export const MessageKind = {
  task: 'ASSIGNMENT',
  progress: 'APPLY_PROGRESS',
  system: 'SYS',
  systemFault: 'SYS_ERR',
  notice: 'BULLETIN',
} as const
export type MessageKind = CodeOf<typeof MessageKind>

/** What a message is about. */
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
