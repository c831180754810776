// The hand in which every picture is drawn: one set of icons, one weight of line, few colours.
import { colours } from '../phone/colours'

export const { blue, ink, grey, pale, slate, red, orange, green, white } = colours
export const faint = '#c3cad4'
export const indigo = '#5b8def'
export const teal = '#1fbfb8'
export const coral = '#ff7d5c'

export type Size = number | [width: number, height: number]

export const both = (size: Size): [number, number] => (typeof size === 'number' ? [size, size] : size)
const short = (value: number) => Number(value.toFixed(2))

/**
 * A whole picture. `fit` tells what a box of another shape does to it: an icon keeps its shape, a ground
 * fills the box ("slice"), a line or a card is stretched ("none").
 */
export function picture(size: Size, content: string, fit?: 'slice' | 'none'): string {
  const [width, height] = both(size)
  const aspect = fit ? ` preserveAspectRatio="${fit === 'none' ? fit : 'xMidYMid slice'}"` : ''
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"` +
    `${aspect} fill="none" stroke-linecap="round" stroke-linejoin="round">${content}</svg>`
  )
}

export interface Look {
  /** The width of the icon's own square, where it differs from the picture's shorter side. */
  reach?: number
  turn?: number
  fill?: string
}

/** The lines of an icon around a point. Large icons get stronger lines, but not in proportion. */
export function lines(
  glyph: string,
  colour: string,
  x: number,
  y: number,
  reach: number,
  look: Look = {},
): string {
  const scale = reach / 24
  const place = `translate(${short(x - reach / 2)} ${short(y - reach / 2)}) scale(${short(scale)})`
  const turn = look.turn ? ` rotate(${look.turn} 12 12)` : ''
  const fill = look.fill ? ` fill="${look.fill}"` : ''
  const weight = short((1.6 + reach * 0.035) / scale)
  const shapes = glyph.replace(/<\/?svg[^>]*>/g, '').trim()
  return `<g transform="${place}${turn}" stroke="${colour}" stroke-width="${weight}"${fill}>${shapes}</g>`
}

export const circle = (x: number, y: number, radius: number, fill: string, more = '') =>
  `<circle cx="${short(x)}" cy="${short(y)}" r="${short(radius)}" fill="${fill}"${more && ` ${more}`}/>`

/** Colours that pass into each other, to be used as `url(#name)`. */
export function blend(name: string, colours: string[], towards: 'down' | 'right' | 'corner'): string {
  const end = { down: 'x2="0" y2="1"', right: 'x2="1" y2="0"', corner: 'x2="1" y2="1"' }[towards]
  const stops = colours.map(
    (colour, place) => `<stop offset="${short(place / (colours.length - 1))}" stop-color="${colour}"/>`,
  )
  return `<linearGradient id="${name}" ${end}>${stops.join('')}</linearGradient>`
}

interface Lettering {
  colour?: string
  weight?: number
  spacing?: number
  anchor?: 'start' | 'middle'
}

/** The same letters as on the pages. */
const fonts = "-apple-system,Roboto,'Segoe UI','PingFang SC','Microsoft YaHei','Noto Sans CJK SC',sans-serif"

/** Words on the middle line `y`, around `x` or from there on. */
export function text(words: string, x: number, y: number, size: number, look: Lettering = {}): string {
  const { colour = white, weight = 400, spacing = 0, anchor = 'middle' } = look
  // The space after the last letter belongs to no letter.
  const middle = anchor === 'middle' ? x + spacing / 2 : x
  return (
    `<text x="${middle}" y="${short(y + size * 0.36)}" font-family="${fonts}" font-size="${size}" font-weight="${weight}"` +
    `${spacing ? ` letter-spacing="${spacing}"` : ''} fill="${colour}" text-anchor="${anchor}">${words}</text>`
  )
}
