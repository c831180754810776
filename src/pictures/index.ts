// The client's own pictures, as addresses for `<img>`. The code that draws them is loaded when the first one is
// requested.

import { afterFrame } from '../phone/load-order'

type Draw = (file: string) => string | undefined

const sources = new Map<string, string | undefined>()
let draw: Draw | undefined
let isRequested = false
let resolveLoaded = () => {}
const loaded = new Promise<void>((resolve) => (resolveLoaded = resolve))

/**
 * Returns the address with which an `<img>` shows a picture such as "top-back.png", or undefined if there is no picture
 * with this name. Until the code that draws the pictures has been loaded, returns a promise of this result. If the code
 * can't be loaded, the promise stays pending until a later call has loaded it.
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
    // The code couldn't be loaded. The next request for a picture tries again. If that succeeds, the earlier promises
    // resolve too.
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
