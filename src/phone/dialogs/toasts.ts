import { reactive } from 'vue'

/** For the text of each toast: its timer, and the time for which it is shown, in milliseconds. */
const timers = new Map<string, { time: number; timer?: number }>()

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
  startTimer(text, Math.max(seconds, readingTime) * 1000)
}

/** Removes a toast after `time`. While the user is in another app, they can't read it: no timer runs then. */
function startTimer(text: string, time: number): void {
  const end = () => {
    timers.delete(text)
    toasts.splice(toasts.indexOf(text), 1)
  }
  clearTimeout(timers.get(text)?.timer)
  timers.set(text, { time, timer: document.hidden ? undefined : window.setTimeout(end, time) })
}
document.addEventListener('visibilitychange', () => {
  for (const [text, { time }] of timers) startTimer(text, time)
})
