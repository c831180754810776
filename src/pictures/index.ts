// The packaged pictures as addresses for an <img>. Their code comes beside the first page, not before it.

const sources = new Map<string, string | undefined>()
let draw: ((file: string) => string | undefined) | undefined

const arrival = import('./catalogue').then(({ drawPicture }) => void (draw = drawPicture), console.error)

/** The address of a packaged picture, such as "top-back.png": at once, but for the first moments of the client. */
export function pictureSource(file: string): string | undefined | Promise<string | undefined> {
  return draw ? sourceOf(file) : arrival.then(() => sourceOf(file))
}

function sourceOf(file: string): string | undefined {
  if (draw && !sources.has(file)) {
    const svg = draw(file)
    if (!svg) console.error(`There is no picture "${file}".`)
    sources.set(file, svg && `data:image/svg+xml,${encodeURIComponent(svg)}`)
  }
  return sources.get(file)
}
