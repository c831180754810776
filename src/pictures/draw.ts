// The parts of all pictures: a few colours, and functions that return SVG elements.
import { colours } from '../phone/colours'

export const { blue, ink, grey, pale, slate, red, orange, green, white } = colours
export const faint = '#c3cad4'
export const indigo = '#5b8def'
export const teal = '#1fbfb8'
export const coral = '#ff7d5c'

export type Size = number | [width: number, height: number]

export const widthAndHeight = (size: Size): [number, number] =>
  typeof size === 'number' ? [size, size] : size
const round = (value: number) => Number(value.toFixed(2))

/**
 * Returns a complete SVG picture. `content` has the SVG elements. Elements without a fill or a stroke are invisible.
 *
 * `fit` says how the picture fills a box with other proportions: "slice" cuts off the edges, "none" stretches the
 * picture. By default, the whole picture is shown undistorted.
 */
export function picture(size: Size, content: string, fit?: 'slice' | 'none'): string {
  const [width, height] = widthAndHeight(size)
  const aspect = fit ? ` preserveAspectRatio="${fit === 'none' ? fit : 'xMidYMid slice'}"` : ''
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"` +
    `${aspect} fill="none" stroke-linecap="round" stroke-linejoin="round">${content}</svg>`
  )
}

export interface IconOptions {
  /** clockwise rotation in degrees */
  turn?: number
  /** the colour of the areas between the icon's lines, by default transparent */
  fill?: string
}

/**
 * Returns a `<g>` element with an icon, centred at the point (`x`, `y`). `iconSvg` is the SVG text of an icon, as
 * `lucide-static` exports it. `colour` is the colour of the icon's lines, and `iconSize` its width.
 */
export function iconAt(
  iconSvg: string,
  colour: string,
  x: number,
  y: number,
  iconSize: number,
  options: IconOptions = {},
): string {
  const scale = iconSize / 24
  const position = `translate(${round(x - iconSize / 2)} ${round(y - iconSize / 2)}) scale(${round(scale)})`
  const rotation = options.turn ? ` rotate(${options.turn} 12 12)` : ''
  const fill = options.fill ? ` fill="${options.fill}"` : ''
  // Large icons get relatively thin lines: otherwise they would look too bold.
  const weight = round((1.6 + iconSize * 0.035) / scale)
  const shapes = iconSvg.replace(/<\/?svg[^>]*>/g, '').trim()
  return `<g transform="${position}${rotation}" stroke="${colour}" stroke-width="${weight}"${fill}>${shapes}</g>`
}

export const circle = (x: number, y: number, radius: number, fill: string, more = '') =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(radius)}" fill="${fill}"${more && ` ${more}`}/>`

/**
 * Returns an SVG element that defines a gradient between two or more colours. Add it to the content of the picture, and
 * fill other elements with it: `fill="url(#name)"`.
 */
export function gradient(name: string, colours: string[], towards: 'down' | 'right' | 'corner'): string {
  const end = { down: 'x2="0" y2="1"', right: 'x2="1" y2="0"', corner: 'x2="1" y2="1"' }[towards]
  const stops = colours.map(
    (colour, index) => `<stop offset="${round(index / (colours.length - 1))}" stop-color="${colour}"/>`,
  )
  return `<linearGradient id="${name}" ${end}>${stops.join('')}</linearGradient>`
}

interface TextOptions {
  colour?: string
  weight?: number
  spacing?: number
  anchor?: 'start' | 'middle'
}

/** The installed fonts that `base.css` uses. Pictures can't use fonts that a stylesheet defines with `@font-face`. */
const fonts = "-apple-system,Roboto,'Segoe UI','PingFang SC','Microsoft YaHei','Noto Sans CJK SC',sans-serif"

/**
 * Returns an SVG element with a text, by default in white and centred at the point (`x`, `y`). With the `anchor`
 * "start", the text begins at `x`. `size` is the font size. `words` must not contain "<" or "&".
 */
export function text(words: string, x: number, y: number, size: number, options: TextOptions = {}): string {
  const { colour = white, weight = 400, spacing = 0, anchor = 'middle' } = options
  // Browsers add the spacing after the last letter too, which shifts a centred text to the left. Shift it back.
  const middle = anchor === 'middle' ? x + spacing / 2 : x
  return (
    `<text x="${middle}" y="${round(y + size * 0.36)}" font-family="${fonts}" font-size="${size}" font-weight="${weight}"` +
    `${spacing ? ` letter-spacing="${spacing}"` : ''} fill="${colour}" text-anchor="${anchor}">${words}</text>`
  )
}
