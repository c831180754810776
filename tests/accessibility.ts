// What a screen reader makes of a page.
import type { Locator } from 'playwright-core'

/**
 * Buttons, fields and sheets that it can't name, or names otherwise than they read, and buttons that it can't reach since
 * they lie within another one.
 */
export const accessibilityProblems = (page: Locator): Promise<string[]> =>
  page.evaluate((root) => {
    const textOf = (id: string) => document.getElementById(id)?.textContent ?? ''
    const nameOf = (element: Element) =>
      element.getAttribute('aria-label') ||
      element.getAttribute('aria-labelledby')?.split(' ').map(textOf).join(' ') ||
      (!element.matches('[role=dialog]') && element.textContent) ||
      element.getAttribute('placeholder') ||
      ''
    const buttons = 'button, a[href], [role=button], [role=tab], [role=checkbox], [role=switch]'
    const found: string[] = []
    for (const element of root.querySelectorAll(`${buttons}, input, textarea, [role=dialog], [role=timer]`)) {
      if (!element.checkVisibility() || element.closest('[inert]')) continue
      if (!/[\p{L}\p{N}]/u.test(nameOf(element)))
        found.push(`no name: ${(element.cloneNode() as Element).outerHTML}`)
      const words = element.matches(buttons)
        ? (element as HTMLElement).innerText.match(/[\p{L}\p{N}]+/gu)
        : []
      const unsaid = words?.filter((word) => !nameOf(element).includes(word))
      if (unsaid?.length) found.push(`"${nameOf(element).trim()}" reads ${unsaid.join(' ')}`)
      const outer = element.matches(buttons) && element.parentElement?.closest(buttons)
      if (outer) found.push(`"${nameOf(element).trim()}" within the button "${nameOf(outer).trim()}"`)
    }
    return found
  })
