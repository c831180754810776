import { expect, test, vi } from 'vitest'
import { pictureSource } from '@/pictures'
import { drawPicture, pictureNames } from '@/pictures/catalogue'

/** Picture names in a source: whole ones, and such as are put together, with * for what is put in. */
function namesIn(source: string): string[] {
  const asked = source.matchAll(/assets:((?:\$\{[^}]*\}|[\w.-])+)/g)
  const listed = source.matchAll(/(['"`])((?:\$\{[^}]*\}|[\w-])+\.(?:png|jpg))\1/g)
  return [...Array.from(asked, (found) => found[1]!), ...Array.from(listed, (found) => found[2]!)].map(
    (name) => name.replace(/\$\{[^}]*\}/g, '*').replace(/^([^.]*)$/, '$1*'),
  )
}

function isDrawn(name: string): boolean {
  if (!name.includes('*')) return drawPicture(name) !== undefined
  const pattern = new RegExp(`^${name.replaceAll('.', '\\.').replaceAll('*', '.+')}$`)
  return pictureNames.some((known) => pattern.test(known))
}

test('every picture that the client names is drawn', () => {
  const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '!/src/pictures/**'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  const names = Object.entries(sources).flatMap(([file, source]) =>
    namesIn(source).map((name) => ({ file, name })),
  )
  expect(names).not.toEqual([])
  expect(names.filter(({ name }) => !isDrawn(name))).toEqual([])
})

/** What an XML reader would refuse, or what would leave a hole in the drawing. */
function faultOf(svg: string): string | undefined {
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
  const faults = [...pictureNames, 'fly_XA.png'].map((name) => [name, faultOf(drawPicture(name) ?? '')])
  expect(faults.filter(([, fault]) => fault)).toEqual([])
})

test('a page gets an address, and one note about a picture that nobody drew', async () => {
  vi.stubGlobal('requestAnimationFrame', setTimeout)
  const note = vi.spyOn(console, 'error').mockImplementation(() => undefined)
  expect(await pictureSource('top-back.png')).toMatch(/^data:image\/svg\+xml,%3Csvg/)
  expect(pictureSource('fly_XA.png')).not.toBe(pictureSource('fly_XB.png'))
  expect(note).not.toHaveBeenCalled()
  for (const name of ['nobody.png', 'nobody.png', 'constructor']) expect(pictureSource(name)).toBeUndefined()
  expect(note).toHaveBeenCalledTimes(2)
})
