import { reactive } from 'vue'

const timers = new Map<string, number>()

/** The texts of the toasts on the screen, oldest first. */
export const toasts = reactive<string[]>([])

/** Implements `phone.toast`. */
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
