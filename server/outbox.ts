// What would have left the house: text messages and mails. It is printed on the console and kept for a look.
import { apiError } from './responses'

export interface OutgoingMessage {
  kind: 'sms' | 'mail'
  to: string
  text: string
}

export type Send = (item: OutgoingMessage) => void

export const sender =
  (outbox: OutgoingMessage[], print: (line: string) => void): Send =>
  (item) => {
    outbox.push(item)
    print(`${item.kind === 'sms' ? 'SMS' : 'Mail'} to ${item.to}: ${item.text}`)
  }

/** A document that somebody wants by mail. */
export function sendDocument(send: Send, address: string, text: string): void {
  const to = address.trim()
  if (!/^[\w.+-]+@[\w-]+(\.[\w-]+)+$/.test(to)) throw apiError('badRequest')
  send({ kind: 'mail', to, text })
}
