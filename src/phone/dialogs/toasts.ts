import { reactive } from 'vue'

const timers = new Map<string, number>()

/** The texts of the toasts on the screen, oldest first. */
export const toasts = reactive<string[]>([])

/** the number of Chinese characters that users read in a second */
const readingSpeed = 8
/** the longest time for reading, in seconds: some servers send a whole stack trace as their message */
const maxReadingTime = 10

/** Implements `phone.toast`. */
export function toast(message: unknown, seconds = 2): void {
  const text = String(message ?? '').trim()
  if (!text) return
  if (!timers.has(text)) toasts.push(text)
  const readingTime = Math.min(text.length / readingSpeed, maxReadingTime)
  const start = () => {
    clearTimeout(timers.get(text))
    timers.set(text, window.setTimeout(end, Math.max(seconds, readingTime) * 1000))
  }
  const end = () => {
    // While the user was in another app, they couldn't read the toast: it may say that they mustn't pay again.
    if (document.hidden) return document.addEventListener('visibilitychange', start, { once: true })
    timers.delete(text)
    toasts.splice(toasts.indexOf(text), 1)
  }
  start()
}
