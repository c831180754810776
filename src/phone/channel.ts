// Named channels between pages. A message reaches every other object that listens on the same channel,
// even in the same page, but never the object that posted it.
import { queueTurn } from './turns'
import type { Channel } from './types'

interface Listener {
  name: string
  handler?: (message: { data: never }) => void
}

const listeners = new Set<Listener>()

/**
 * Returns an object that posts messages to the channel of this name and receives those of others, until the caller
 * closes it. Pages call `phone.channel` instead: that channel closes together with the page.
 */
export function openChannel<Message>(name: string): Channel<Message> {
  const self: Listener = { name }
  listeners.add(self)
  return {
    post(value) {
      // Each listener gets its own copy, as if the message had come from another process.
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
