// The client's own pictures, as addresses for `<img>`.
import { afterFrame } from '../phone/after-frame'

type Draw = (file: string) => string | undefined

const sources = new Map<string, string | undefined>()
let draw: Draw | undefined
let loading: Promise<void> | undefined

/**
 * Returns the address of a picture such as "top-back.png" for an `<img>`, undefined if there is no such picture.
 *
 * Until the code that draws the pictures is loaded, returns a promise of the address. It resolves to undefined if that
 * fails, and the next call tries again.
 */
export function pictureSource(file: string): string | undefined | Promise<string | undefined> {
  if (draw) return sourceOf(file, draw)
  loading ??= loadCatalogue()
  return loading.then(() => draw && sourceOf(file, draw))
}

async function loadCatalogue(): Promise<void> {
  try {
    // The first frame is shown without pictures: drawing them would delay it.
    await afterFrame()
    draw = (await import('./catalogue')).drawPicture
  } catch (error) {
    console.error(error)
    loading = undefined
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
