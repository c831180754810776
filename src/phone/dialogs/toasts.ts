// Short notices. They belong to nobody, and outlive the page that gave them.
import { reactive } from 'vue'

const ends = new Map<string, number>()

/** The texts on screen, oldest first. */
export const toasts = reactive<string[]>([])

export function toast(message: unknown, seconds = 2): void {
  const text = String(message ?? '').trim()
  if (!text) return
  if (ends.has(text)) clearTimeout(ends.get(text))
  else toasts.push(text)
  const end = () => {
    ends.delete(text)
    toasts.splice(toasts.indexOf(text), 1)
  }
  ends.set(text, window.setTimeout(end, seconds * 1000))
}
