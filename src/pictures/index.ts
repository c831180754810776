// The packaged pictures as addresses for an <img>. Their code is fetched when the first one is asked for.

import { afterFrame } from '../phone/load-order'

type Draw = (file: string) => string | undefined

const sources = new Map<string, string | undefined>()
let draw: Draw | undefined
let isAsked = false
let arrive = () => {}
const arrival = new Promise<void>((run) => (arrive = run))

/** The address of a packaged picture, such as "top-back.png": at once, but for the first moments of the client. */
export function pictureSource(file: string): string | undefined | Promise<string | undefined> {
  if (draw) return sourceOf(file, draw)
  if (!isAsked) void fetchCatalogue()
  return arrival.then(() => sourceOf(file, draw!))
}

async function fetchCatalogue(): Promise<void> {
  isAsked = true
  try {
    // The first frame is drawn without pictures: their code would keep it waiting.
    await afterFrame()
    draw = (await import('./catalogue')).drawPicture
    arrive()
  } catch (error) {
    console.error(error)
    // The network was away: the next picture asks again, for those that wait as well.
    isAsked = false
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
