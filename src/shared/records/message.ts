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

/** A message of the older system service; its kind is a code of BIZ_TYPE. */
export interface SystemMessage {
  msgId: string
  bizType: string
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}

export interface MessageAnswers {
  msgQuery: SystemMessage[]
  msgUserQuery: Paged<Message>
  msgUnRead: {
    unReadCount: number
    types: Record<'ASSIGNMENT' | 'APPLY_PROGRESS' | 'SYS' | 'SYS_ERR', number>
  }
}
