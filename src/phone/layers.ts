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

/** Returns the outermost elements that `area` covers from top to bottom: `element` itself, or elements inside it. */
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
 * Call it in the setup of a page or widget that shows a layer, such as a sheet or a dialog, over the page. `layer`
 * returns the layer's element while the layer is open, and otherwise null or undefined.
 *
 * While the layer is open, the elements that it covers are inert: they can't be tapped or get the focus. The layer gets
 * the focus, so that screen readers read its name. But if the user is typing in a field that the layer doesn't cover,
 * the field keeps the focus. When the layer closes, the focus returns to where it was.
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
        // When the user comes back to this page, `lastFocused` gets the focus: it mustn't be in the closed layer.
        if (element.contains(lastFocused.get(root) as Node)) lastFocused.set(root, focused)
        if (document.activeElement === document.body) refocus(focused)
        if (document.activeElement === document.body) refocus(main)
      })
    },
    { flush: 'post', immediate: true },
  )
}
