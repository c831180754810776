// Finds amounts, dates and times that users with larger texts can't read.
import type { Page } from 'playwright-core'

/**
 * Doubles the size of all texts, as users can in their browser or in an app, and fills up amounts to four digits: ￥50
 * becomes ￥8850, and 50.5 becomes 8850.88. Returns the amounts, dates and times on the top page that are then cut off,
 * and the amounts that are broken into two lines.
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
    const walker = document.createTreeWalker(sheet, NodeFilter.SHOW_TEXT)
    const texts: Text[] = []
    const amounts = new Set<Text>()
    while (walker.nextNode()) {
      const text = walker.currentNode as Text
      texts.push(text)
      // Some amounts have their ￥ in an element of its own.
      const isAfterSign = text.previousSibling?.textContent === '￥'
      const form = isAfterSign ? /^\d+(\.\d+)?/ : /[￥¥] *\d+(\.\d+)?|^[-+]?\d+\.\d+$/
      const amount = form.exec(text.data)
      if (!amount) continue
      // Split the text before and after the amount, so that the amount has a text node of its own.
      text.splitText(amount.index || amount[0].length)
      if (amount.index) continue
      amounts.add(text)
      text.data = text.data.replace(
        /(\d+)(\.\d+)?/,
        (_, yuan: string, cents?: string) => yuan.padStart(4, '8') + (cents ? '.88' : ''),
      )
    }

    const range = document.createRange()
    const isUnreadable = (text: Text) => {
      const isNumber = /^[^\p{L}]*\d[^\p{L}]*$/u.test(text.data)
      if (!isNumber || !text.parentElement!.checkVisibility({ visibilityProperty: true })) return false
      range.selectNodeContents(text)
      const isBroken = amounts.has(text) && range.getClientRects().length > 1
      return isBroken || isCut(range.getBoundingClientRect(), text.parentElement)
    }
    return texts.filter(isUnreadable).map(({ data }) => data.trim())
  })
