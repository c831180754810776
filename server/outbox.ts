// Text messages and mails. They aren't really sent, but printed on the console and stored in `world.outbox`.
import { apiError } from './responses'

export interface OutgoingMessage {
  kind: 'sms' | 'mail'
  to: string
  text: string
}

export type Send = (message: OutgoingMessage) => void

/** Creates `world.send`, which adds text messages and mails to `outbox` and prints them. */
export const createSender =
  (outbox: OutgoingMessage[], print: (line: string) => void): Send =>
  (message) => {
    outbox.push(message)
    print(`${message.kind === 'sms' ? 'SMS' : 'Mail'} to ${message.to}: ${message.text}`)
  }

/**
 * Mails a document to the address that the user has typed. The mail has no attachment, only `text`: the document's name
 * and number. Throws `badRequest` if the address isn't a valid mail address.
 */
export function sendDocument(send: Send, address: string, text: string): void {
  const to = address.trim()
  if (!/^[\w.+-]+@[\w-]+(\.[\w-]+)+$/.test(to)) throw apiError('badRequest')
  send({ kind: 'mail', to, text })
}
