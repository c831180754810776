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

/**
 * A system message or an announcement, as the page `msg-list` lists it. That page is a tab of the older start page
 * `app`.
 */
export interface SystemMessage {
  msgId: string
  bizType: MessageKind
  msgTitle: string
  msgContent: string
  msgTime: string
  msgPath: string
}
