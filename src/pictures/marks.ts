// Letters and digits that are drawn with lines, the logos of the two editions, and a few icons.
import { white } from './draw'

/** The width and the SVG path of each character. The baseline is at `y` 20. Capitals are 15 high, small letters 10. */
const characters: Record<string, [width: number, path: string]> = {
  M: [15, 'M0 20V5l7.5 10L15 5v15'],
  T: [12, 'M0 5h12M6 5v15'],
  a: [10, 'M10 10v10M10 15a5 5 0 1 0-10 0a5 5 0 1 0 10 0'],
  e: [10, 'M0 15h10A5 5 0 1 0 8.2 18.8'],
  i: [0, 'M0 10v10M0 5.6v.01'],
  n: [9, 'M0 20V10M0 14.5a4.5 4.5 0 0 1 9 0V20'],
  o: [10, 'M10 15a5 5 0 1 0-10 0a5 5 0 1 0 10 0'],
  q: [10, 'M10 10v15M10 15a5 5 0 1 0-10 0a5 5 0 1 0 10 0'],
  r: [5, 'M0 20V10M0 15a5 5 0 0 1 5-5'],
  s: [
    7.6,
    'M7.2 11.6C6.4 10.5 5.3 10 3.8 10C1.8 10 .5 11 .5 12.5C.5 16 7.6 13.8 7.6 17.4C7.6 19 6.2 20 3.9 20C2.2 20 .8 19.4 0 18.2',
  ],
  u: [9, 'M9 10v10M0 10v5.5a4.5 4.5 0 0 0 9 0'],
  v: [10, 'M0 10l5 10l5-10'],
  y: [10, 'M0 10l5 10M10 10L4.3 22.8C3.6 24.4 2.6 25 1 25'],
  ' ': [3, ''],
  0: [9, 'M0 9.5a4.5 4.5 0 0 1 9 0v6a4.5 4.5 0 0 1-9 0z'],
  1: [9, 'M1.5 8.2L5.5 5v15'],
  2: [9, 'M.3 9.3A4.3 4.3 0 0 1 8.8 9.4C8.8 13 0 16.6 0 20h9'],
  3: [9, 'M.6 5h8L4.3 10.8A4.6 4.6 0 1 1 .2 17.4'],
  4: [9, 'M6.6 20V5L0 15.8h9'],
  5: [9, 'M8.2 5H1.4L.8 11.6A4.7 4.7 0 1 1 .2 17.6'],
  6: [9, 'M6.6 5L.8 12.9M9 15.5a4.5 4.5 0 1 0-9 0a4.5 4.5 0 1 0 9 0'],
  7: [9, 'M0 5h9L3.2 20'],
  8: [9, 'M8 8.5a3.5 3.5 0 1 0-7 0a3.5 3.5 0 1 0 7 0M9 16a4.5 4 0 1 0-9 0a4.5 4 0 1 0 9 0'],
  9: [9, 'M2.4 20L8.2 12.1M9 9.5a4.5 4.5 0 1 0-9 0a4.5 4.5 0 1 0 9 0'],
}

const gap = 4.2

/**
 * Returns an SVG element with a word that is drawn with lines, centred at the point (`x`, `y`). `height` is the height
 * of the capitals. The lines are `weight * height / 15` wide.
 *
 * Only digits, spaces and the letters of "Morva" and "Tesquani voyo" can be drawn. Other characters leave a gap.
 */
export function lettering(
  word: string,
  x: number,
  y: number,
  height: number,
  colour = white,
  weight = 2.2,
): string {
  const scale = height / 15
  let offset = 0
  const letters = [...word].map((character) => {
    const [width, path] = characters[character] ?? [0, '']
    const letter = path && `<path transform="translate(${offset.toFixed(1)})" d="${path}"/>`
    offset += width + gap
    return letter
  })
  const left = x - ((offset - gap) * scale) / 2
  return `<g transform="translate(${left.toFixed(1)} ${(y - 12.5 * scale).toFixed(1)}) scale(${scale.toFixed(3)})" stroke="${colour}" stroke-width="${weight}">${letters.join('')}</g>`
}

const logo = (x: number, y: number, size: number, shapes: string) =>
  `<g transform="translate(${x - size / 2} ${y - size / 2}) scale(${size / 48})">${shapes}</g>`

/** Returns an SVG element with the logo of the edition Morva, centred at (`x`, `y`): two white peaks, like an M. */
export const morvaLogo = (x: number, y: number, size: number) =>
  logo(x, y, size, '<path stroke="#fff" stroke-width="6" d="M6 38V14l18 20L42 10v28"/>')

/** Returns an SVG element with the logo of the edition voyo, centred at (`x`, `y`): a compass in white and gold. */
export const voyoLogo = (x: number, y: number, size: number) =>
  logo(
    x,
    y,
    size,
    '<path stroke="#fff" stroke-width="4" d="M41 17a19 19 0 1 1-10-10.6"/>' +
      '<path fill="#f3c77b" d="M44 4L29 29L24 24L19 19z"/><path fill="#fff" d="M14 34l5-15l5 5l5 5z"/>',
  )

// Icons that `lucide-static` doesn't have. All icons are 24 wide and high.
export const yen =
  '<circle cx="12" cy="12" r="9.5"/><path d="m8.5 7.5 3.5 4.3 3.5-4.3M12 11.8v5.2M9 12.2h6M9 14.6h6"/>'
export const phonePen =
  '<path d="M17 9V4a2 2 0 0 0-2-2H6a2 2 0 0 0-2 2v16a2 2 0 0 0 2 2h3M10 5.5h1"/><path d="M20.4 12.6a2 2 0 0 1 0 2.8L15 20.8l-3.6.9.9-3.6 5.3-5.5a2 2 0 0 1 2.8 0z"/>'
