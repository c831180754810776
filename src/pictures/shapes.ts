// The shapes in which icons appear: alone, on a disc, as a check box, as the icon of a state.
import { Check, Plane } from 'lucide-static'
import {
  blue,
  circle,
  coral,
  gradient,
  green,
  iconAt,
  indigo,
  orange,
  picture,
  teal,
  text,
  white,
  widthAndHeight,
  type IconOptions,
  type Size,
} from './draw'
import { lettering } from './marks'

/** The icon and the colour that one thing, such as a flight, has in all pictures. */
export type Kind = [glyph: string, colour: string]

/** Returns a picture with one icon in its middle. */
export function icon(glyph: string, colour: string, size: Size, options: IconOptions = {}): string {
  const [width, height] = widthAndHeight(size)
  const iconSize = options.iconSize ?? Math.min(width, height)
  return picture(size, iconAt(glyph, colour, width / 2, height / 2, iconSize, options))
}

/** Returns two pictures with the same icon, by file name: one for when it is selected, and one for when it isn't. */
export const pair = (
  names: [unselected: string, selected: string],
  glyph: string,
  size: number,
  colours: [unselected: string, selected: string],
  iconSize = size,
) => ({
  [`${names[0]}.png`]: icon(glyph, colours[0], size, { iconSize }),
  [`${names[1]}.png`]: icon(glyph, colours[1], size, { iconSize }),
})

/** Returns an arrow. All arrows have the same size, however large the picture is. */
export const arrow = (glyph: string, colour: string, size: Size) =>
  icon(glyph, colour, size, { iconSize: 38 })

/** A white icon on a coloured disc. */
export const disc = ([glyph, colour]: Kind, size: number) =>
  picture(
    size,
    circle(size / 2, size / 2, size / 2, colour) + iconAt(glyph, white, size / 2, size / 2, size * 0.56),
  )

/** A small disc with an edge, so that it is visible on white, on photographs and on black. */
export const badge = ([glyph, colour]: Kind, size: number, edge = 'none') =>
  picture(
    size,
    circle(size / 2, size / 2, size * 0.44, colour, `stroke="${edge}" stroke-width="${size * 0.06}"`) +
      iconAt(glyph, white, size / 2, size / 2, size * 0.66),
  )

const square = (size: number, radius: number, fill: string) =>
  `<rect x="${(1 - size) / 2}" y="${(1 - size) / 2}" width="${size}" height="${size}" rx="${radius}" fill="${fill}"/>`

/** A white icon on a rounded square, for the large buttons of the home pages. */
export const tile = ([glyph, colour]: Kind, size: number) =>
  picture(
    size,
    gradient('light', ['#ffffff4d', '#ffffff00'], 'corner') +
      `<g transform="scale(${size})">${square(0.8, 0.24, colour)}${square(0.8, 0.24, 'url(#light)')}</g>` +
      iconAt(glyph, white, size / 2, size / 2, size * 0.46),
  )

/** A coloured icon in front of a pale disc. */
export const spot = ([glyph, colour]: Kind, [width, height]: [number, number]) =>
  picture(
    [width, height],
    circle(width / 2 + height * 0.12, height * 0.58, height * 0.4, colour, 'fill-opacity=".16"') +
      iconAt(glyph, colour, width / 2, height / 2, height * 0.8),
  )

/** The icon of a state, for lists. */
export const state = (glyph: string, colour: string) =>
  picture(34, circle(17, 17, 16, colour) + iconAt(glyph, white, 17, 17, 21))

/** The icon of a state for a background in the state's colour: a white disc, from which the icon is cut out. */
export const stateOnColour = (glyph: string) =>
  picture(
    34,
    `<mask id="icon"><path fill="#fff" d="M0 0h34v34H0z"/>${iconAt(glyph, '#000', 17, 17, 21)}</mask>` +
      circle(17, 17, 16, white, 'mask="url(#icon)"'),
  )

// Check boxes, radio buttons and switches
const edge = (size: number, colour: string, fill: string) =>
  circle(size / 2, size / 2, size * 0.42, fill, `stroke="${colour}" stroke-width="${size * 0.06}"`)

/** An empty check box or radio button: a circle. */
export const ring = (size: number, colour: string, fill = 'none') => picture(size, edge(size, colour, fill))
/** A selected check box: a filled circle with a tick. */
export const ticked = (size: number, colour: string, rim = colour) =>
  picture(size, edge(size, rim, colour) + iconAt(Check, white, size / 2, size * 0.51, size * 0.6))
/** A selected radio button: a circle with a dot in it. */
export const radio = (size: number, colour: string) =>
  picture(size, edge(size, colour, 'none') + circle(size / 2, size / 2, size * 0.23, colour))

/** A switch. The position of its knob shows whether it is on. */
export const toggle = (colour: string, knobX: number) =>
  picture(
    [96, 56],
    `<rect x="2" y="2" width="92" height="52" rx="26" fill="${colour}"/>${circle(knobX, 28, 22, white)}`,
  )

// Dots and lines
/** A dot in the middle of an empty picture. */
export const dot = (size: number, radius: number, colour: string) =>
  picture(size, circle(size / 2, size / 2, radius, colour))

/** A picture that is filled with one colour. */
export const bar = (size: [number, number], colour: string) =>
  picture(size, `<path fill="${colour}" d="M0 0h${size[0]}v${size[1]}H0z"/>`, 'none')

/** The line of the arrow from a flight's departure to its arrival. */
export const flightLine = (colour: string) =>
  picture([400, 4], `<path fill="${colour}" d="M0 2h400v2H0z"/>`, 'none')
/** The head of that arrow, from a flight's departure to its arrival. */
export const flightHead = (colour: string) =>
  picture([26, 4], `<path fill="${colour}" d="M0 2h14L10 0h3l13 4H0z"/>`, 'none')
/** A plane on a dotted line, for the space between a flight's departure and arrival times. */
export const flightPlane = (colour: string) =>
  picture(
    [174, 36],
    `<path stroke="${colour}" stroke-width="2" stroke-dasharray="1 8" d="M6 18h52M116 18h52"/>` +
      iconAt(Plane, colour, 87, 18, 32, { turn: 45, fill: colour }),
  )

/** The line under a field of a company's card. */
export const underline = (colour: string) =>
  picture(
    [298, 18],
    gradient('line', [`${colour}00`, colour, `${colour}00`], 'right') +
      `<path fill="url(#line)" d="M0 8h298v2H0z"/>${circle(149, 9, 6, white, `stroke="${colour}" stroke-width="3"`)}`,
  )

/**
 * Two badges for the direction of a trip, or for a stay, by file name: `_s` for the corner of a row, `_b` for the top
 * of an icon.
 */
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

/** A ribbon at the edge of an application's card, with the type of the application. */
export const ribbon = (word: string, colour: string) =>
  picture([26, 40], `<path fill="${colour}" d="M0 0h26v40l-13-8L0 40z"/>${text(word, 13, 16, 18)}`)

/** The placeholder for a person's photograph. */
export const person = (size: number, rim = 'none') =>
  picture(
    size,
    `<g transform="scale(${size / 48})"><clipPath id="disc">${circle(24, 24, 23, white)}</clipPath>${circle(24, 24, 23, '#d5eefb')}` +
      `<g clip-path="url(#disc)">${circle(24, 19, 8.5, '#5fb9e6')}<path fill="#5fb9e6" d="M6 48c0-11 8-17 18-17s18 6 18 17z"/></g>` +
      `${circle(24, 24, 22.6, 'none', `stroke="${rim}" stroke-width="2"`)}</g>`,
  )

/** The printed heading of an invoice, with a double line below. */
export function invoiceHeading(words: string): string {
  const half = words.length * 23 + 20
  const line = `<path stroke="#9a5a2c" stroke-width="2" d="M${311 - half} 62h${2 * half}m0 7h${-2 * half}"/>`
  return picture([622, 82], text(words, 311, 31, 38, { colour: '#9a5a2c', weight: 500, spacing: 8 }) + line)
}

/** The ten digits of a countdown, by file name. */
export const digits = (name: string, colour: string) =>
  Object.fromEntries(
    [...'0123456789'].map((digit) => [
      `${name}_0${digit}.png`,
      picture([26, 36], lettering(digit, 13, 18, 27, colour, 2.3)),
    ]),
  )

/** The app icon of an edition, with its logo. */
export const launcher = (colours: [string, string], logo: string) =>
  picture(
    160,
    `${gradient('ground', colours, 'corner')}<rect width="160" height="160" rx="36" fill="url(#ground)"/>${logo}`,
  )

/** The logo of an airline: its code on a disc, whose colour depends on the code. */
export function airline(code: string): string {
  const colours = [blue, coral, teal, indigo, green, orange]
  const colour = colours[parseInt(code, 36) % colours.length] ?? blue
  return picture(39, circle(19.5, 19.5, 18.5, colour) + text(code, 19.5, 19.5, 17, { weight: 600 }))
}
