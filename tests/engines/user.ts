// What a user does with a window of any engine.
import { setTimeout as pause } from 'node:timers/promises'
import { point } from '../user'
import type { Window } from './engines'

interface Place {
  x: number
  y: number
}

/** Runs in the page: where something can be tapped that bears this text, prompt or label. */
function find(name: string): Place | null {
  for (const one of document.querySelectorAll<HTMLElement>('body *')) {
    const texts = [...one.childNodes].map(({ nodeValue }) => nodeValue?.trim())
    const label = one.getAttribute('aria-label')
    // Pages and boxes are called by what they are for, as are the buttons that lead there.
    if (one.matches('main, [role=tabpanel], [role=dialog]')) continue
    // A label begins with what a tap does, and goes on with what it does that to.
    const bears = [one.getAttribute('placeholder'), label, label?.split(' ')[0], ...texts]
    if (!bears.includes(name) || one.closest('[inert], .box-leave-active')) continue
    const isBelow = one.getBoundingClientRect().bottom > innerHeight
    if (isBelow) one.scrollIntoView({ block: 'center', behavior: 'instant' })
    const { left, top, width, height } = one.getBoundingClientRect()
    const place = { x: Math.round(left + width / 2), y: Math.round(top + height / 2) }
    const hit = document.elementFromPoint(place.x, place.y)
    if (hit && (one.contains(hit) || hit.contains(one))) return place
  }
  return null
}

/**
 * Runs in the page: gives the next chooser a picture. A driven browser closes each chooser at once, and its field hears
 * of that: another field opens it in place of the page's own, which then has the picture.
 */
function answerChooser(picture: string): void {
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
    // What the document doesn't hold may be forgotten, before it hears anything.
    document.head.append(opener)
    opener.click()
  }
}

/** What the page on top says. */
const seen = `document.querySelector('.sheet:not([inert])')?.innerText`

export function userOf({ ask, click }: Window) {
  const inPage = <Given, Value>(work: (given: Given) => Value, given: Given) =>
    ask<Value>(`(${work})(${JSON.stringify(given)})`)

  /** Waits until something that bears this text, prompt or label lies still and free. */
  async function see(name: string): Promise<Place> {
    const end = Date.now() + 20_000
    for (let before: Place | null = null; ; await pause(50)) {
      const now = await inPage(find, name)
      if (now && now.x === before?.x && now.y === before.y) return now
      if (Date.now() > end) throw new Error(`There is no "${name}" to be tapped:\n${await ask(seen)}`)
      before = now
    }
  }

  let tapped = 0
  async function tap(...names: string[]): Promise<void> {
    for (const name of names) {
      // Sooner browsers take it for the second half of a double tap; a driven Firefox does so wherever it lies.
      await pause(tapped + 600 - Date.now())
      const { x, y } = await see(name)
      await click(x, y)
      tapped = Date.now()
    }
  }

  return {
    see,
    tap,
    async fill(prompt: string, text: string) {
      await tap(prompt)
      await ask(`document.execCommand('insertText', false, ${JSON.stringify(text)})`)
    },
    /** Taps what opens a chooser, and chooses a picture there. */
    async choosePicture(opener: string) {
      await inPage(answerChooser, point)
      await tap(opener)
    },
  }
}
