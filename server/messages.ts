// Messages to users, and the operations of the message centre.
import { MessageKind, ReadState } from '#domain/codes/messages'
import type { Message, MessageSubject } from '#domain/records/message'
import type { Clock } from './clock'
import { defineHandlers } from './operations'
import { done, newestFirst, ok, orNotFound, paged } from './responses'
import { codeTables } from './seed/codes'
import type { Employee, Tables } from './tables'

export interface Messages {
  /**
   * Adds a message to the user's message centre. The message's title depends on `kind`.
   * - `subject` is the application or order whose page opens when the user taps the message. For a loan it is
   *   `{ subType: Subject.loan, bizNo: 'L20240101' }`. Without a subject no page opens.
   * - `at` is the time of the message, by default now. Only sample data needs it. Messages that are more than two days
   *   old are stored as read.
   */
  post(userId: string, kind: MessageKind, text: string, subject?: MessageSubject, at?: string): void
}

/** Creates `world.messages`. */
export function createMessages(clock: Clock, tables: Tables): Messages {
  return {
    post(userId, bizType, text, pushMsgExtAttr, at = clock.time()) {
      tables.messages.push({
        msgId: `M${String(tables.messages.length + 1).padStart(5, '0')}`,
        userId,
        bizType,
        msgTitle: codeTables.BIZ_TYPE[bizType],
        msgContent: text,
        msgTime: at,
        msgReadStatus: at < clock.minutes(-2 * 24 * 60) ? ReadState.read : ReadState.unread,
        msgPath: '',
        pushMsgExtAttr,
      })
    },
  }
}

export const messageCentre = defineHandlers(({ tables }) => {
  const own = (user: Employee, kinds: readonly MessageKind[]) =>
    newestFirst(
      tables.messages.filter(({ userId, bizType }) => userId === user.userId && kinds.includes(bizType)),
      (message) => message.msgTime,
    )
  const toResponse = ({ userId: _userId, ...message }: Tables['messages'][number]): Message => message

  return {
    /** Returns all system messages and announcements at once, not in pages. */
    msgQuery: ({ user }) => ok(own(user, [MessageKind.system, MessageKind.notice]).map(toResponse)),

    msgUserQuery({ user, body }) {
      const kinds = body.texts('bizTypes') as MessageKind[]
      const rows = own(user, kinds.length ? kinds : Object.values(MessageKind))
      return ok(paged(body, rows.map(toResponse)))
    },

    // Doesn't count announcements, because users can't mark them as read in the client.
    msgUnRead({ user }) {
      const count = (kind: MessageKind) =>
        own(user, [kind]).filter(({ msgReadStatus }) => msgReadStatus === ReadState.unread).length
      const types = {
        ASSIGNMENT: count(MessageKind.task),
        APPLY_PROGRESS: count(MessageKind.progress),
        SYS: count(MessageKind.system),
      }
      const unReadCount = types.ASSIGNMENT + types.APPLY_PROGRESS + types.SYS
      return ok({ unReadCount, types: { ...types, SYS_ERR: 0 } })
    },

    msgRead({ user, body }) {
      const msgId = body.text('msgId')
      const message = tables.messages.find((one) => one.msgId === msgId && one.userId === user.userId)
      orNotFound(message).msgReadStatus = ReadState.read
      return done()
    },
  }
})
