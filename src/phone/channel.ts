import { queueTurn } from './turns'
import type { Channel } from './types'

interface Listener {
  name: string
  handler?: (message: { data: never }) => void
}

const listeners = new Set<Listener>()

/**
 * Opens a channel between pages of this window. Pages call `phone.channel` instead, which closes the channel together
 * with the page.
 */
export function openChannel<Message>(name: string): Channel<Message> {
  const self: Listener = { name }
  listeners.add(self)
  return {
    post(value) {
      // Each listener gets its own copy of the message, as if the message had come from another process.
      const text = JSON.stringify(value)
      for (const other of listeners) {
        if (other === self || other.name !== name) continue
        queueTurn(() => {
          if (listeners.has(other))
            other.handler?.({ data: (text === undefined ? undefined : JSON.parse(text)) as never })
        }, true)
      }
    },
    listen(handler) {
      self.handler = handler as Listener['handler']
    },
    close() {
      listeners.delete(self)
    },
  }
}
