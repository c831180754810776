// Messages to the user, and what they lead to.
import type { Paged } from './response'

export type MessageKind = 'ASSIGNMENT' | 'APPLY_PROGRESS' | 'SYS' | 'BULLETIN'

/** What a message is about; the kind chooses the page that a tap opens. */
export interface MessageSubject {
  subType: string
  bizNo: string
}

export interface Message {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgReadStatus: '0' | '1'
  msgPath: string
  pushMsgExtAttr?: MessageSubject
}

export interface MessageAnswers {
  msgQuery: Pick<Message, 'msgId' | 'bizType' | 'msgTitle' | 'msgContent' | 'msgTime' | 'msgPath'>[]
  msgUserQuery: Paged<Message>
  msgUnRead: {
    unReadCount: number
    types: Record<'ASSIGNMENT' | 'APPLY_PROGRESS' | 'SYS' | 'SYS_ERR', number>
  }
}
