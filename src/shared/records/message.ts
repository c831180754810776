// Messages to the user.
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

/** A message of the system service. Only the page `msg-list` shows these, a tab of the older start page `app`. */
export interface SystemMessage {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}
