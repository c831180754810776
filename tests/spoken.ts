// What a screen reader makes of a page.
import type { Locator } from 'playwright-core'

/** Buttons, fields and sheets that it can't name, and buttons that it can't reach since they lie within another one. */
export const unspoken = (page: Locator): Promise<string[]> =>
  page.evaluate((root) => {
    const textOf = (id: string) => document.getElementById(id)?.textContent ?? ''
    const nameOf = (element: Element) =>
      element.getAttribute('aria-label') ||
      element.getAttribute('aria-labelledby')?.split(' ').map(textOf).join(' ') ||
      element.textContent ||
      element.getAttribute('placeholder') ||
      ''
    const buttons = 'button, a[href], [role=button], [role=tab], [role=checkbox], [role=switch]'
    const found: string[] = []
    for (const element of root.querySelectorAll(`${buttons}, input, textarea, [role=dialog], [role=timer]`)) {
      if (!element.checkVisibility() || element.closest('[inert]')) continue
      if (!/[\p{L}\p{N}]/u.test(nameOf(element)))
        found.push(`no name: ${(element.cloneNode() as Element).outerHTML}`)
      const outer = element.matches(buttons) && element.parentElement?.closest(buttons)
      if (outer) found.push(`"${nameOf(element).trim()}" within the button "${nameOf(outer).trim()}"`)
    }
    return found
  })
