// Simple pictures that replace real ones: a coloured area with a name on it.
import { inTurn } from '../in-turn'

const escapes: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}
const escape = (text: string) => text.replace(/[&<>"']/g, (character) => escapes[character]!)

/** The fonts of all drawings and web pages of the server. */
export const fonts =
  '-apple-system, Roboto, Segoe UI, PingFang SC, Microsoft YaHei, Noto Sans CJK SC, sans-serif'

const colours = [
  ['#13b2ff', '#0a86d1'],
  ['#3dc26c', '#23935a'],
  ['#ffa800', '#f07c1d'],
  ['#7b8cff', '#5563d6'],
  ['#ff7a70', '#d9504f'],
  ['#35c4c4', '#1c8f9c'],
]

const text = (y: number, size: number, value: string) =>
  value && `<text x="50%" y="${y}" font-size="${size}" text-anchor="middle">${escape(value)}</text>`

/**
 * Returns an SVG picture: a coloured area with `title` in the middle, and `line` below it in smaller letters. The
 * colours depend on `name`, which is also the default title. `width` and `height` are in pixels.
 */
export function drawing(name: string, { width = 640, height = 480, title = name, line = '' } = {}): string {
  const hash = [...name].reduce((total, character) => total * 31 + character.codePointAt(0)!, 7) % 997
  const [light, dark] = inTurn(colours, hash)
  // Long titles get smaller letters, so that they fit even if a page crops the picture to a square.
  const size = Math.round(Math.min(height / 9, (width * 0.64) / title.length))
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>` +
    `<rect width="100%" height="100%" fill="url(#g)"/>` +
    `<circle cx="${width * 0.86}" cy="${height * 0.2}" r="${height * 0.42}" fill="#fff" opacity=".1"/>` +
    `<circle cx="${width * 0.1}" cy="${height * 0.95}" r="${height * 0.5}" fill="#fff" opacity=".08"/>` +
    `<g fill="#fff" font-family="${fonts}" font-weight="600">` +
    text(height * (line ? 0.48 : 0.54), size, title) +
    text(height * 0.66, size * 0.55, line) +
    `</g></svg>`
  )
}
