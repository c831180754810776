// Implements `phone.animate`, `phone.scrollTo` and `phone.clipboard`.
import { refocus, whenReleased } from './elements/touch'
import { toRem } from './environment'
import type { AnimationOptions } from './types'

export async function animate(
  element: Element | null | undefined,
  { styles, timing, ms }: AnimationOptions,
): Promise<void> {
  if (!(element instanceof HTMLElement)) return
  const target = {
    ...styles,
    // Lengths in `transform` are in px of a screen that is 750px wide, as in stylesheets.
    ...(styles.transform && { transform: styles.transform.replace(/(-?[\d.]+)px/g, (_, n) => toRem(n)) }),
  }
  const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : ms
  const running = element.animate(target, { duration, easing: timing ?? 'ease', fill: 'forwards' })
  await running.finished.catch(() => undefined)
  Object.assign(element.style, target)
  running.cancel()
}

export function scrollTo(element: Element | null | undefined): void {
  const list = element?.closest('[data-list]')
  if (element && list)
    list.scrollTop += element.getBoundingClientRect().top - list.getBoundingClientRect().top
}

/**
 * Copies a text to the clipboard, and resolves to whether that worked. Browsers allow it only after a touch has ended,
 * so during a long press this function waits until the finger has left the screen.
 */
export async function copyText(text: string): Promise<boolean> {
  await new Promise<void>(whenReleased)
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/**
 * Copies a text by selecting it in a temporary field. This also works without https, and if the browser denies access
 * to the clipboard.
 */
function copyBySelection(text: string): boolean {
  const focused = document.activeElement
  const field = document.createElement('textarea')
  field.value = text
  // `readOnly` keeps the phone's keyboard closed, and the position `fixed` keeps the page from scrolling.
  field.readOnly = true
  field.style.position = 'fixed'
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  refocus(focused)
  return isCopied
}
