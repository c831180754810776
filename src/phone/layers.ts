// Makes the elements below an open sheet or dialog inert: neither taps nor the Tab key can reach these elements.
import { watch } from 'vue'
import { lastFocused, refocus } from './elements/touch'
import { rootPage } from './navigator'
import { usePage, type PageInstance } from './page'

interface PageLayers {
  /** the open sheets and dialogs of the page, the top one last */
  layers: HTMLElement[]
  /** the elements that the top sheet or dialog covers, and that were made inert */
  inertElements: Element[]
}
const pages = new WeakMap<PageInstance, PageLayers>()

/** Returns [element] if `area` covers the element's whole height, otherwise the covered elements inside `element`. */
function coveredBy(area: DOMRect, element: Element): Element[] {
  const { top, bottom } = element.getBoundingClientRect()
  if (element.hasAttribute('inert') || bottom <= area.top || top >= area.bottom) return []
  // Allow a difference of one pixel, because positions may be off by fractions of a pixel.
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

function updateInert(pageLayers: PageLayers): void {
  for (const element of pageLayers.inertElements) element.removeAttribute('inert')
  const top = pageLayers.layers.at(-1)
  pageLayers.inertElements = top ? elementsBelow(top) : []
  for (const element of pageLayers.inertElements) element.setAttribute('inert', '')
}

/**
 * Makes the elements below a layer, such as a sheet or a dialog, inert while the layer is open: they can't be tapped or
 * get the focus. Call `useLayer` in the setup of the page or widget that shows the layer. `layer` returns the layer's
 * element while the layer is open, and otherwise null or undefined.
 *
 * When the layer opens, it gets the focus, so that screen readers read its name. But if the user is typing in a field
 * that the layer doesn't cover, the field keeps the focus. When the layer closes, the focus returns to where it was.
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
        // The closed layer can't get the focus again: remember the element that had it before the layer opened.
        if (element.contains(lastFocused.get(root) as Node)) lastFocused.set(root, focused)
        if (document.activeElement === document.body) refocus(focused)
        if (document.activeElement === document.body) refocus(main)
      })
    },
    { flush: 'post', immediate: true },
  )
}
