// Moving, scrolling and copying: what a page does with what it has drawn.
import { whenReleased } from './elements/touch'
import { units } from './environment'
import type { Movement } from './types'

/** Moves an element and leaves it there. */
export async function animate(
  element: Element | null | undefined,
  { styles, timing, ms }: Movement,
): Promise<void> {
  if (!(element instanceof HTMLElement)) return
  const target = {
    ...styles,
    // Distances are told in units of the screen's width, as in every style.
    ...(styles.transform && { transform: styles.transform.replace(/(-?[\d.]+)px/g, (_, n) => units(n)) }),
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

/** Browsers copy only for a finished touch: what a long press copies waits for the finger to leave. */
export function copyText(text: string): void {
  whenReleased(() => {
    if (navigator.clipboard) navigator.clipboard.writeText(text).catch(console.error)
    else copyBySelection(text)
  })
}

/** Without an encrypted connection browsers copy only what is selected. */
function copyBySelection(text: string): void {
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  if (!document.execCommand('copy')) console.error('The browser refused to copy.')
  field.remove()
}
