import type { MessageKind, ReadState, Subject } from '../codes/messages'

/** The record that a message is about. `subType` decides which page a tap on the message opens. */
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

/** A system message or an announcement, as the operation `msgQuery` returns it. */
export interface SystemMessage {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}
