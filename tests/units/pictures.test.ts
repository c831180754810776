import { expect, test, vi } from 'vitest'
import { pictureSource } from '@/pictures'
import { drawPicture, pictureNames } from '@/pictures/catalogue'

/** Returns the names of pictures in a source text. "*" stands for an expression in a name, or for its missing end. */
function namesIn(source: string): string[] {
  const references = source.matchAll(/assets:((?:\$\{[^}]*\}|[\w.-])+)/g)
  const fileNames = source.matchAll(/(['"`])((?:\$\{[^}]*\}|[\w-])+\.(?:png|jpg))\1/g)
  return [
    ...Array.from(references, (found) => found[1]!),
    ...Array.from(fileNames, (found) => found[2]!),
  ].map((name) => name.replace(/\$\{[^}]*\}/g, '*').replace(/^([^.]*)$/, '$1*'))
}

function exists(name: string): boolean {
  if (!name.includes('*')) return drawPicture(name) !== undefined
  const pattern = new RegExp(`^${name.replaceAll('.', '\\.').replaceAll('*', '.+')}$`)
  return pictureNames.some((known) => pattern.test(known))
}

test('every picture that the client names exists', () => {
  const sources = import.meta.glob<string>(['/{domain,src}/**/*.{ts,vue}', '!/src/pictures/**'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  const names = Object.entries(sources).flatMap(([file, source]) =>
    namesIn(source).map((name) => ({ file, name })),
  )
  expect(names).not.toEqual([])
  expect(names.filter(({ name }) => !exists(name))).toEqual([])
})

/** Returns why an XML parser would reject a picture, or which part of it would be missing; undefined if it is fine. */
function errorOf(svg: string): string | undefined {
  const open: string[] = []
  let rest = svg
  while (rest) {
    const [part, closing, name = '', attributes = '', empty] =
      /^<(\/?)(\w+)((?:\s+[\w:-]+="[^"<&]*")*)\s*(\/?)>/.exec(rest) ?? /^[^<&]+/.exec(rest) ?? []
    if (!part) return `unreadable: ${rest.slice(0, 60)}`
    const keys = Array.from(attributes.matchAll(/([\w:-]+)=/g), (found) => found[1])
    if (new Set(keys).size < keys.length) return `an attribute twice: ${part}`
    if (closing && open.pop() !== name) return `wrong end: ${part}`
    if (name && !closing && !empty) open.push(name)
    rest = rest.slice(part.length)
  }
  if (open.length) return `no end: ${open.join()}`
  const [, width, height, box] =
    /^<svg [^>]*width="(\d+)" height="(\d+)" viewBox="0 0 ([\d ]+)"/.exec(svg) ?? []
  if (!Number(width) || !Number(height) || box !== `${width} ${height}`) return 'no size'
  if (/NaN|undefined|null/.test(svg)) return 'a missing value'
  const lost = Array.from(svg.matchAll(/url\(#(\w+)\)/g), (found) => found[1]).find(
    (id) => !svg.includes(`id="${id}"`),
  )
  return lost && `nothing is called ${lost}`
}

test('every picture is well-formed and has its size', () => {
  const errors = [...pictureNames, 'fly_XA.png'].map((name) => [name, errorOf(drawPicture(name) ?? '')])
  expect(errors.filter(([, error]) => error)).toEqual([])
})

test('a page gets the address of a picture, and a missing one is logged once', async () => {
  vi.stubGlobal('requestAnimationFrame', setTimeout)
  const logError = vi.spyOn(console, 'error').mockImplementation(() => undefined)
  expect(await pictureSource('top-back.png')).toMatch(/^data:image\/svg\+xml,%3Csvg/)
  expect(pictureSource('fly_XA.png')).not.toBe(pictureSource('fly_XB.png'))
  expect(logError).not.toHaveBeenCalled()
  for (const name of ['missing.png', 'missing.png', 'constructor'])
    expect(pictureSource(name)).toBeUndefined()
  expect(logError).toHaveBeenCalledTimes(2)
})
