import type { MessageKind, ReadState, Subject } from '../codes/messages'

/** The application or order whose page opens when the user taps a message. */
export interface MessageSubject {
  subType: Subject
  /** number of the application or order; "" in a message that opens the list of consumption records */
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

/** A system message or an announcement, as the operation `msgQuery` returns it. */
export interface SystemMessage {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}
