// Short notices. They don't belong to a page, so they stay when the page is closed.
import { reactive } from 'vue'

const timers = new Map<string, number>()

/** The texts of the toasts on the screen, oldest first. */
export const toasts = reactive<string[]>([])

/**
 * Shows a notice for some seconds. An empty text shows nothing. If the same text is already on the screen, it isn't
 * shown twice, but stays for longer.
 */
export function toast(message: unknown, seconds = 2): void {
  const text = String(message ?? '').trim()
  if (!text) return
  if (timers.has(text)) clearTimeout(timers.get(text))
  else toasts.push(text)
  const end = () => {
    timers.delete(text)
    toasts.splice(toasts.indexOf(text), 1)
  }
  timers.set(text, window.setTimeout(end, seconds * 1000))
}
