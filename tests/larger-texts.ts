// Finds amounts, dates and times that users with larger texts can't read.
import type { Page } from 'playwright-core'

/**
 * Doubles the size of all texts, as users can in their browser or in an app. Returns the amounts, dates and times on the
 * top page that are then cut off, and the amounts that are broken into two lines.
 */
export const unreadableNumbers = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    // The text size of the root element is the browser's `rem`.
    const elements = [...document.querySelectorAll<HTMLElement>('*')]
    const sizes = elements.map((element) => Number.parseFloat(getComputedStyle(element).fontSize))
    for (const [at, element] of elements.entries()) element.style.fontSize = `${sizes[at]! * 2}px`

    /** Returns whether an element, one around it or the window shows only a part of a text. */
    function isCut(text: DOMRect, element: Element | null): boolean {
      const { left, right } = element?.getBoundingClientRect() ?? { left: 0, right: innerWidth }
      const isWhole = text.left > left - 1 && text.right < right + 1
      const overflow = element ? getComputedStyle(element).overflowX : 'hidden'
      if (element && (isWhole || overflow === 'visible')) return isCut(text, element.parentElement)
      return !isWhole && overflow === 'hidden' && text.left < right && text.right > left
    }
    const sheet = document.querySelector('.sheet:not([inert])')!
    const texts = document.createTreeWalker(sheet, NodeFilter.SHOW_TEXT)
    const range = document.createRange()
    const found: string[] = []
    while (texts.nextNode()) {
      const { textContent, parentElement } = texts.currentNode
      const text = textContent!.trim()
      if (
        !/^[^\p{L}]*\d[^\p{L}]*$/u.test(text) ||
        !parentElement!.checkVisibility({ visibilityProperty: true })
      )
        continue
      range.selectNodeContents(texts.currentNode)
      const isBroken = /^￥|\.\d\d$/.test(text) && range.getClientRects().length > 1
      if (isBroken || isCut(range.getBoundingClientRect(), parentElement)) found.push(text)
    }
    return found
  })
