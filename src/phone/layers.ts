// Sheets and dialogs that pages show over themselves. The elements below them are made inert, so that the keyboard
// can't reach what taps can't.
import { watch } from 'vue'
import { lastFocused, refocus } from './elements/touch'
import { rootPage } from './navigator'
import { usePage, type PageInstance } from './page'

interface PageLayers {
  /** the top one last */
  layers: HTMLElement[]
  /** the elements below the top layer */
  inertElements: Element[]
}
const pages = new WeakMap<PageInstance, PageLayers>()

/**
 * Returns the outermost elements in `element`, or `element` itself, that lie completely in `area`. A layer may leave
 * the top or the bottom of its page free: elements there can still be used.
 */
function coveredBy(area: DOMRect, element: Element): Element[] {
  const { top, bottom } = element.getBoundingClientRect()
  if (element.hasAttribute('inert') || bottom <= area.top || top >= area.bottom) return []
  // Elements may be off by fractions of a pixel.
  const isWhole = top > area.top - 1 && bottom < area.bottom + 1
  return isWhole ? [element] : Array.from(element.children).flatMap((child) => coveredBy(area, child))
}

function elementsBelow(layer: HTMLElement): Element[] {
  const area = layer.getBoundingClientRect()
  const found: Element[] = []
  for (
    let part: Element = layer;
    part.parentElement && !part.matches('[data-page]');
    part = part.parentElement
  )
    for (const other of part.parentElement.children) if (other !== part) found.push(...coveredBy(area, other))
  return found
}

function updateInert(covered: PageLayers): void {
  for (const element of covered.inertElements) element.removeAttribute('inert')
  const top = covered.layers.at(-1)
  covered.inertElements = top ? elementsBelow(top) : []
  for (const element of covered.inertElements) element.setAttribute('inert', '')
}

/**
 * Makes everything below a sheet or dialog inert, as long as the element that `layer` returns exists. The element gets
 * the focus, so that screen readers read its name, unless the user is typing in a field that it leaves free. When it is
 * removed, the focus returns to where it was. Call this in the setup of a page or widget.
 */
export function useLayer(layer: () => HTMLElement | null | undefined): void {
  const page = usePage()
  const pageLayers = pages.get(page) ?? { layers: [], inertElements: [] }
  pages.set(page, pageLayers)
  const root = rootPage(page)

  watch(
    layer,
    (element, _, whenGone) => {
      if (!element) return
      const focused = document.activeElement
      const main = element.closest('main')
      pageLayers.layers.push(element)
      updateInert(pageLayers)
      if (!focused?.matches('input, textarea') || focused.closest('[inert]')) refocus(element)
      whenGone(() => {
        pageLayers.layers.splice(pageLayers.layers.indexOf(element), 1)
        updateInert(pageLayers)
        // If the layer has opened another page, the focus returns only when the user comes back from there.
        if (element.contains(lastFocused.get(root) as Node)) lastFocused.set(root, focused)
        if (document.activeElement === document.body) refocus(focused)
        if (document.activeElement === document.body) refocus(main)
      })
    },
    { flush: 'post', immediate: true },
  )
}
