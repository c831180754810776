// The few forms in which icons appear: alone, on a disc, as a mark for choosing, as a state's sign.
import { Check, Plane } from 'lucide-static'
import {
  blend,
  blue,
  both,
  circle,
  coral,
  green,
  indigo,
  lines,
  orange,
  picture,
  teal,
  text,
  white,
  type Look,
  type Size,
} from './draw'
import { lettering } from './marks'

/** What a picture stands for, wherever it appears: its icon and its colour. */
export type Kind = [glyph: string, colour: string]

export function icon(glyph: string, colour: string, size: Size, look: Look = {}): string {
  const [width, height] = both(size)
  const reach = look.reach ?? Math.min(width, height)
  return picture(size, lines(glyph, colour, width / 2, height / 2, reach, look))
}

/** The same icon plain and marked. */
export const pair = (
  names: [plain: string, marked: string],
  glyph: string,
  size: number,
  colours: [plain: string, marked: string],
  reach = size,
) => ({
  [`${names[0]}.png`]: icon(glyph, colours[0], size, { reach }),
  [`${names[1]}.png`]: icon(glyph, colours[1], size, { reach }),
})

/** Arrows are equally large, whatever room they stand in. */
export const arrow = (glyph: string, colour: string, size: Size) => icon(glyph, colour, size, { reach: 38 })

/** A white icon on a round ground. */
export const disc = ([glyph, colour]: Kind, size: number) =>
  picture(
    size,
    circle(size / 2, size / 2, size / 2, colour) + lines(glyph, white, size / 2, size / 2, size * 0.56),
  )

/** A small disc with an edge, which is seen on white, on photographs and on black. */
export const badge = ([glyph, colour]: Kind, size: number, edge = 'none') =>
  picture(
    size,
    circle(size / 2, size / 2, size * 0.44, colour, `stroke="${edge}" stroke-width="${size * 0.06}"`) +
      lines(glyph, white, size / 2, size / 2, size * 0.66),
  )

const square = (size: number, radius: number, fill: string) =>
  `<rect x="${(1 - size) / 2}" y="${(1 - size) / 2}" width="${size}" height="${size}" rx="${radius}" fill="${fill}"/>`

/** A white icon on a rounded square: the large entries of the home pages. */
export const tile = ([glyph, colour]: Kind, size: number) =>
  picture(
    size,
    blend('light', ['#ffffff4d', '#ffffff00'], 'corner') +
      `<g transform="scale(${size})">${square(0.8, 0.24, colour)}${square(0.8, 0.24, 'url(#light)')}</g>` +
      lines(glyph, white, size / 2, size / 2, size * 0.46),
  )

/** A coloured icon before a pale spot. */
export const spot = ([glyph, colour]: Kind, [width, height]: [number, number]) =>
  picture(
    [width, height],
    circle(width / 2 + height * 0.12, height * 0.58, height * 0.4, colour, 'fill-opacity=".16"') +
      lines(glyph, colour, width / 2, height / 2, height * 0.8),
  )

/** A state's sign beside its coloured name. */
export const state = (glyph: string, colour: string) =>
  picture(34, circle(17, 17, 16, colour) + lines(glyph, white, 17, 17, 21))

/** The same sign on a ground of the state's colour: white, and the icon lets the ground through. */
export const stateOnColour = (glyph: string) =>
  picture(
    34,
    `<mask id="icon"><path fill="#fff" d="M0 0h34v34H0z"/>${lines(glyph, '#000', 17, 17, 21)}</mask>` +
      circle(17, 17, 16, white, 'mask="url(#icon)"'),
  )

// Marks for choosing
const edge = (size: number, colour: string, ground: string) =>
  circle(size / 2, size / 2, size * 0.42, ground, `stroke="${colour}" stroke-width="${size * 0.06}"`)

export const ring = (size: number, colour: string, ground = 'none') =>
  picture(size, edge(size, colour, ground))
export const ticked = (size: number, colour: string, rim = colour) =>
  picture(size, edge(size, rim, colour) + lines(Check, white, size / 2, size * 0.51, size * 0.6))
export const radio = (size: number, colour: string) =>
  picture(size, edge(size, colour, 'none') + circle(size / 2, size / 2, size * 0.23, colour))

export const toggle = (colour: string, place: number) =>
  picture(
    [96, 56],
    `<rect x="2" y="2" width="92" height="52" rx="26" fill="${colour}"/>${circle(place, 28, 22, white)}`,
  )

// Dots and lines
export const dot = (size: number, radius: number, colour: string) =>
  picture(size, circle(size / 2, size / 2, radius, colour))

export const bar = (size: [number, number], colour: string) =>
  picture(size, `<path fill="${colour}" d="M0 0h${size[0]}v${size[1]}H0z"/>`, 'none')

/** The way of a flight: its line, the line's head, and the plane between the two times. */
export const flightLine = (colour: string) =>
  picture([400, 4], `<path fill="${colour}" d="M0 2h400v2H0z"/>`, 'none')
export const flightHead = (colour: string) =>
  picture([26, 4], `<path fill="${colour}" d="M0 2h14L10 0h3l13 4H0z"/>`, 'none')
export const flightPlane = (colour: string) =>
  picture(
    [174, 36],
    `<path stroke="${colour}" stroke-width="2" stroke-dasharray="1 8" d="M6 18h52M116 18h52"/>` +
      lines(Plane, colour, 87, 18, 32, { turn: 45, fill: colour }),
  )

/** The line under a field of a company's card. */
export const underline = (colour: string) =>
  picture(
    [298, 18],
    blend('line', [`${colour}00`, colour, `${colour}00`], 'right') +
      `<path fill="url(#line)" d="M0 8h298v2H0z"/>${circle(149, 9, 6, white, `stroke="${colour}" stroke-width="3"`)}`,
  )

/** The direction of a trip, or a stay: in a row's corner, and larger on an icon. */
export const direction = (name: string, word: string, colour: string) => ({
  [`${name}_s.png`]: picture(
    52,
    `<path fill="${colour}" d="M0 10A10 10 0 0 1 10 0H52L0 52z"/>${text(word, 17, 17, 22)}`,
  ),
  [`${name}_b.png`]: picture(
    46,
    circle(23, 23, 21, colour, 'stroke="#fff" stroke-width="3"') + text(word, 23, 23, 24),
  ),
})

/** The kind of an application, hanging from the edge of its card. */
export const ribbon = (word: string, colour: string) =>
  picture([26, 40], `<path fill="${colour}" d="M0 0h26v40l-13-8L0 40z"/>${text(word, 13, 16, 18)}`)

export const person = (size: number, rim = 'none') =>
  picture(
    size,
    `<g transform="scale(${size / 48})"><clipPath id="disc">${circle(24, 24, 23, white)}</clipPath>${circle(24, 24, 23, '#d5eefb')}` +
      `<g clip-path="url(#disc)">${circle(24, 19, 8.5, '#5fb9e6')}<path fill="#5fb9e6" d="M6 48c0-11 8-17 18-17s18 6 18 17z"/></g>` +
      `${circle(24, 24, 22.6, 'none', `stroke="${rim}" stroke-width="2"`)}</g>`,
  )

/** The printed heading of an invoice, with the double line beneath. */
export function invoiceHeading(words: string): string {
  const half = words.length * 23 + 20
  const line = `<path stroke="#9a5a2c" stroke-width="2" d="M${311 - half} 62h${2 * half}m0 7h${-2 * half}"/>`
  return picture([622, 82], text(words, 311, 31, 38, { colour: '#9a5a2c', weight: 500, spacing: 8 }) + line)
}

/** The ten digits of a countdown. */
export const digits = (name: string, colour: string) =>
  Object.fromEntries(
    [...'0123456789'].map((digit) => [
      `${name}_0${digit}.png`,
      picture([26, 36], lettering(digit, 13, 18, 27, colour, 2.3)),
    ]),
  )

export const launcher = (colours: [string, string], mark: string) =>
  picture(
    160,
    `${blend('ground', colours, 'corner')}<rect width="160" height="160" rx="36" fill="url(#ground)"/>${mark}`,
  )

/** An airline's mark: its code on a colour that follows from the code. */
export function airline(code: string): string {
  const colours = [blue, coral, teal, indigo, green, orange]
  const colour = colours[parseInt(code, 36) % colours.length] ?? blue
  return picture(39, circle(19.5, 19.5, 18.5, colour) + text(code, 19.5, 19.5, 17, { weight: 600 }))
}
