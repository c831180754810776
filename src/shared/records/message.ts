// Messages to the user, and what they lead to.
import type { MessageKind, ReadState, Subject } from '../codes/messages'

/** What a message is about; the kind chooses the page that a tap opens. */
export interface MessageSubject {
  subType: Subject
  bizNo: string
}

export interface Message {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgReadStatus: ReadState
  msgPath: string
  pushMsgExtAttr?: MessageSubject
}

/** A message of the older system service. */
export interface SystemMessage {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}
