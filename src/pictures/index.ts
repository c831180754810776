// The client's own pictures, as addresses for `<img>`. The code that draws them is loaded when the first one is
// requested.

import { afterFrame } from '../phone/after-frame'

type Draw = (file: string) => string | undefined

const sources = new Map<string, string | undefined>()
let draw: Draw | undefined
let isRequested = false
let resolveLoaded = () => {}
const loaded = new Promise<void>((resolve) => (resolveLoaded = resolve))

/**
 * Returns the address of a picture such as "top-back.png" for an `<img>`, undefined if there is no such picture.
 *
 * Until the code that draws the pictures is loaded, returns a promise of the address. If loading fails, the next call
 * of `pictureSource` tries again, and the promise stays pending until the code is loaded.
 */
export function pictureSource(file: string): string | undefined | Promise<string | undefined> {
  if (draw) return sourceOf(file, draw)
  if (!isRequested) void loadCatalogue()
  return loaded.then(() => sourceOf(file, draw!))
}

async function loadCatalogue(): Promise<void> {
  isRequested = true
  try {
    // The first frame is shown without pictures: their code would delay it.
    await afterFrame()
    draw = (await import('./catalogue')).drawPicture
    resolveLoaded()
  } catch (error) {
    console.error(error)
    // Let the next call of `pictureSource` try again.
    isRequested = false
  }
}

function sourceOf(file: string, drawPicture: Draw): string | undefined {
  if (!sources.has(file)) {
    const svg = drawPicture(file)
    if (!svg) console.error(`There is no picture "${file}".`)
    sources.set(file, svg && `data:image/svg+xml,${encodeURIComponent(svg)}`)
  }
  return sources.get(file)
}
