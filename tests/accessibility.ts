// Finds problems that users of screen readers would have.
import type { Locator } from 'playwright-core'

/**
 * Returns a line for each visible button, field, dialog or timer without an accessible name, for each button whose name
 * lacks words that it shows, and for each button inside another one, which screen readers can't reach.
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
    const problems: string[] = []
    for (const element of root.querySelectorAll(`${buttons}, input, textarea, [role=dialog], [role=timer]`)) {
      if (!element.checkVisibility() || element.closest('[inert]')) continue
      if (!/[\p{L}\p{N}]/u.test(nameOf(element)))
        problems.push(`no name: ${(element.cloneNode() as Element).outerHTML}`)
      const words = element.matches(buttons)
        ? (element as HTMLElement).innerText.match(/[\p{L}\p{N}]+/gu)
        : []
      const missing = words?.filter((word) => !nameOf(element).includes(word))
      if (missing?.length) problems.push(`"${nameOf(element).trim()}" reads ${missing.join(' ')}`)
      const outer = element.matches(buttons) && element.parentElement?.closest(buttons)
      if (outer) problems.push(`"${nameOf(element).trim()}" within the button "${nameOf(outer).trim()}"`)
    }
    return problems
  })
