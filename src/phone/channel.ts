// Named channels between pages. A post reaches every other object of that name that is listening,
// in the same page too, but never the object that posted.
import { queueTurn } from './turns'
import type { Channel } from './types'

interface Listener {
  name: string
  hear?: (message: { data: never }) => void
}

const listeners = new Set<Listener>()

export function openChannel<Message>(name: string): Channel<Message> {
  const self: Listener = { name }
  listeners.add(self)
  return {
    post(value) {
      // Everybody gets a copy of his own, as if it had come from outside.
      const text = JSON.stringify(value)
      for (const other of listeners) {
        if (other === self || other.name !== name) continue
        queueTurn(() => {
          if (listeners.has(other))
            other.hear?.({ data: (text === undefined ? undefined : JSON.parse(text)) as never })
        }, true)
      }
    },
    listen(handler) {
      self.hear = handler as Listener['hear']
    },
    close() {
      listeners.delete(self)
    },
  }
}
