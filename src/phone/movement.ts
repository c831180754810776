// Moving, scrolling and copying: what a page does with what it has drawn.
import { refocus, whenReleased } from './elements/touch'
import { toRem } from './environment'
import type { AnimationOptions } from './types'

/** Moves an element and leaves it there. */
export async function animate(
  element: Element | null | undefined,
  { styles, timing, ms }: AnimationOptions,
): Promise<void> {
  if (!(element instanceof HTMLElement)) return
  const target = {
    ...styles,
    // Distances are told in units of the screen's width, as in every style.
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
 * Browsers copy only for a finished touch: what a long press copies waits for the finger to leave. Answers whether it
 * was copied.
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

/** Without an encrypted connection, or where the clipboard is closed to them, pages can still copy what is selected. */
function copyBySelection(text: string): boolean {
  const focused = document.activeElement
  const field = document.createElement('textarea')
  field.value = text
  // Neither the keyboard comes for it, nor does anything scroll.
  field.readOnly = true
  field.style.position = 'fixed'
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  refocus(focused)
  return isCopied
}
