// What a user does in a window of any engine.
import { setTimeout as pause } from 'node:timers/promises'
import { onePixelPicture } from '../user'
import type { EngineWindow } from './engines'

interface Position {
  x: number
  y: number
}

/** Runs in the page. Returns where an element with this text, placeholder or label can be tapped, or null. */
function find(name: string): Position | null {
  for (const one of document.querySelectorAll<HTMLElement>('body *')) {
    const texts = [...one.childNodes].map(({ nodeValue }) => nodeValue?.trim())
    const label = one.getAttribute('aria-label')
    // Pages and boxes may have the same name as the button that opens them.
    if (one.matches('main, [role=tabpanel], [role=dialog]')) continue
    // The first word of a label says what a tap does, the rest to which thing.
    const names = [one.getAttribute('placeholder'), label, label?.split(' ')[0], ...texts]
    if (!names.includes(name) || one.closest('[inert], .box-leave-active')) continue
    const isBelow = one.getBoundingClientRect().bottom > innerHeight
    if (isBelow) one.scrollIntoView({ block: 'center', behavior: 'instant' })
    const { left, top, width, height } = one.getBoundingClientRect()
    const position = { x: Math.round(left + width / 2), y: Math.round(top + height / 2) }
    const hit = document.elementFromPoint(position.x, position.y)
    if (hit && (one.contains(hit) || hit.contains(one))) return position
  }
  return null
}

/**
 * Runs in the page. Chooses a picture in the next file chooser. Under WebDriver a browser closes each chooser at once,
 * and sends `cancel` to its field. So another field opens the chooser, and the page's own field then gets the picture.
 */
function chooseInNextChooser(picture: string): void {
  const { click } = HTMLInputElement.prototype
  HTMLInputElement.prototype.click = function () {
    const opener = Object.assign(document.createElement('input'), { type: 'file' })
    opener.addEventListener('cancel', () => {
      opener.remove()
      const bytes = Uint8Array.from(atob(picture), (letter) => letter.charCodeAt(0))
      const chosen = new DataTransfer()
      chosen.items.add(new File([bytes], 'receipt.png', { type: 'image/png' }))
      this.files = chosen.files
      this.dispatchEvent(new Event('change'))
    })
    HTMLInputElement.prototype.click = click
    // Outside the document the field could be garbage-collected before its event.
    document.head.append(opener)
    opener.click()
  }
}

/** an expression for the text of the top page */
const visibleText = `document.querySelector('.sheet:not([inert])')?.innerText`

export function userOf({ evaluate, click }: EngineWindow) {
  const inPage = <Argument, Value>(run: (argument: Argument) => Value, argument: Argument) =>
    evaluate<Value>(`(${run})(${JSON.stringify(argument)})`)

  /**
   * Waits until an element with this text, placeholder or label can be tapped and no longer moves. Returns its
   * position. Throws after 20 seconds.
   */
  async function see(name: string): Promise<Position> {
    const end = Date.now() + 20_000
    for (let before: Position | null = null; ; await pause(50)) {
      const now = await inPage(find, name)
      if (now && now.x === before?.x && now.y === before.y) return now
      if (Date.now() > end)
        throw new Error(`There is no "${name}" to be tapped:\n${await evaluate(visibleText)}`)
      before = now
    }
  }

  let lastTap = 0
  async function tap(...names: string[]): Promise<void> {
    for (const name of names) {
      // A tap that comes sooner counts as the second half of a double tap. In Firefox under WebDriver this holds at any
      // distance from the first.
      await pause(lastTap + 600 - Date.now())
      const { x, y } = await see(name)
      await click(x, y)
      lastTap = Date.now()
    }
  }

  return {
    see,
    tap,
    async fill(prompt: string, text: string) {
      await tap(prompt)
      await evaluate(`document.execCommand('insertText', false, ${JSON.stringify(text)})`)
    },
    /** Taps the element that opens a file chooser, and chooses a picture. */
    async choosePicture(opener: string) {
      await inPage(chooseInNextChooser, onePixelPicture)
      await tap(opener)
    },
  }
}
