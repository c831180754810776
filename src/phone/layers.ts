// Sheets and dialogs that pages lay over themselves. What a finger can't reach beneath them the keyboard can't either.
import { watch } from 'vue'
import { places, refocus } from './elements/touch'
import { rootPage } from './navigator'
import { usePage, type PageInstance } from './page'

interface Covered {
  /** the latest last: it lies over the others */
  layers: HTMLElement[]
  beneath: Element[]
}
const pages = new WeakMap<PageInstance, Covered>()

/** A layer may leave a strip of its page free at the head or at the foot: what lies there stays in use. */
function coveredBy(ground: DOMRect, element: Element): Element[] {
  const { top, bottom } = element.getBoundingClientRect()
  if (element.hasAttribute('inert') || bottom <= ground.top || top >= ground.bottom) return []
  // Layouts end in fractions of a pixel.
  const isWhole = top > ground.top - 1 && bottom < ground.bottom + 1
  return isWhole ? [element] : Array.from(element.children).flatMap((child) => coveredBy(ground, child))
}

function beneath(layer: HTMLElement): Element[] {
  const ground = layer.getBoundingClientRect()
  const found: Element[] = []
  for (
    let part: Element = layer;
    part.parentElement && !part.matches('[data-page]');
    part = part.parentElement
  )
    for (const other of part.parentElement.children)
      if (other !== part) found.push(...coveredBy(ground, other))
  return found
}

function look(covered: Covered): void {
  for (const element of covered.beneath) element.removeAttribute('inert')
  const top = covered.layers.at(-1)
  covered.beneath = top ? beneath(top) : []
  for (const element of covered.beneath) element.setAttribute('inert', '')
}

/**
 * `layer` lies over the page as long as it is there. It takes the focus, and so is told by its name, unless somebody
 * types in what it leaves free. Afterwards the keyboard is where it was before.
 */
export function useLayer(layer: () => HTMLElement | null | undefined): void {
  const page = usePage()
  const covered = pages.get(page) ?? { layers: [], beneath: [] }
  pages.set(page, covered)
  const whole = rootPage(page)

  watch(
    layer,
    (element, _, whenGone) => {
      if (!element) return
      const place = document.activeElement
      const main = element.closest('main')
      covered.layers.push(element)
      look(covered)
      if (!place?.matches('input, textarea') || place.closest('[inert]')) refocus(element)
      whenGone(() => {
        covered.layers.splice(covered.layers.indexOf(element), 1)
        look(covered)
        // It may have opened another page: then the place is taken again on the way back.
        if (element.contains(places.get(whole) as Node)) places.set(whole, place)
        if (document.activeElement === document.body) refocus(place)
        if (document.activeElement === document.body) refocus(main)
      })
    },
    { flush: 'post', immediate: true },
  )
}
