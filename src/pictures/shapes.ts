// Functions that return complete SVG pictures, such as check boxes and icons on a disc. `iconSvg` is the SVG
// text of an icon, as `lucide-static` exports it.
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

/**
 * An icon and its colour, such as `[Plane, blue]`. `iconSvg` is the SVG text of an icon, as `lucide-static` exports it.
 */
export type ColouredIcon = [iconSvg: string, colour: string]

/**
 * Returns an SVG picture with one icon in its middle. `iconSvg` is the SVG text of an icon, as `lucide-static` exports
 * it. `iconSize` is the icon's width, by default the shorter side of the picture.
 */
export function icon(
  iconSvg: string,
  colour: string,
  size: Size,
  options: IconOptions & { iconSize?: number } = {},
): string {
  const [width, height] = widthAndHeight(size)
  const iconSize = options.iconSize ?? Math.min(width, height)
  return picture(size, iconAt(iconSvg, colour, width / 2, height / 2, iconSize, options))
}

/**
 * Returns the SVG pictures of an unselected and a selected tab or button, with their file names as keys:
 * `pair(['sort', 'sort_selected'], …)` returns `{ 'sort.png': …, 'sort_selected.png': … }`.
 *
 * `iconSvg` is the SVG text of an icon, as `lucide-static` exports it. `size` is the width of the pictures, and
 * `iconSize` the width of the icon.
 */
export const pair = (
  names: [unselected: string, selected: string],
  iconSvg: string,
  size: number,
  colours: [unselected: string, selected: string],
  iconSize = size,
) => ({
  [`${names[0]}.png`]: icon(iconSvg, colours[0], size, { iconSize }),
  [`${names[1]}.png`]: icon(iconSvg, colours[1], size, { iconSize }),
})

/** Returns an SVG picture of an arrow. The arrow always has the same size, whatever the `size` of the picture is. */
export const arrow = (iconSvg: string, colour: string, size: Size) =>
  icon(iconSvg, colour, size, { iconSize: 38 })

/** Returns an SVG picture: a white icon on a coloured disc. */
export const disc = ([iconSvg, colour]: ColouredIcon, size: number) =>
  picture(
    size,
    circle(size / 2, size / 2, size / 2, colour) + iconAt(iconSvg, white, size / 2, size / 2, size * 0.56),
  )

/**
 * Returns an SVG picture: a white icon on a coloured disc with a small margin. `edgeColour` adds an edge to the disc. A
 * white edge makes the badge stand out on photographs.
 */
export const badge = ([iconSvg, colour]: ColouredIcon, size: number, edgeColour = 'none') =>
  picture(
    size,
    circle(size / 2, size / 2, size * 0.44, colour, `stroke="${edgeColour}" stroke-width="${size * 0.06}"`) +
      iconAt(iconSvg, white, size / 2, size / 2, size * 0.66),
  )

const square = (size: number, radius: number, fill: string) =>
  `<rect x="${(1 - size) / 2}" y="${(1 - size) / 2}" width="${size}" height="${size}" rx="${radius}" fill="${fill}"/>`

/**
 * Returns an SVG picture: a white icon on a coloured square with round corners, for the large buttons of the home
 * pages. `size` is the width of the picture. The square takes up 80% of it, with a transparent margin around it.
 */
export const tile = ([iconSvg, colour]: ColouredIcon, size: number) =>
  picture(
    size,
    gradient('light', ['#ffffff4d', '#ffffff00'], 'corner') +
      `<g transform="scale(${size})">${square(0.8, 0.24, colour)}${square(0.8, 0.24, 'url(#light)')}</g>` +
      iconAt(iconSvg, white, size / 2, size / 2, size * 0.46),
  )

/** Returns an SVG picture: a coloured icon in front of a pale disc of the same colour. */
export const spot = ([iconSvg, colour]: ColouredIcon, [width, height]: [number, number]) =>
  picture(
    [width, height],
    circle(width / 2 + height * 0.12, height * 0.58, height * 0.4, colour, 'fill-opacity=".16"') +
      iconAt(iconSvg, colour, width / 2, height / 2, height * 0.8),
  )

/**
 * Returns the SVG picture for the state of an order or application: a white icon on a coloured disc. `iconSvg` is the
 * SVG text of an icon, as `lucide-static` exports it.
 */
export const stateIcon = (iconSvg: string, colour: string) =>
  picture(34, circle(17, 17, 16, colour) + iconAt(iconSvg, white, 17, 17, 21))

/**
 * Returns the SVG picture for the state of an order or application on a coloured background: a white disc from which
 * the icon is cut out. `iconSvg` is the SVG text of an icon, as `lucide-static` exports it.
 */
export const stateIconOnColour = (iconSvg: string) =>
  picture(
    34,
    `<mask id="icon"><path fill="#fff" d="M0 0h34v34H0z"/>${iconAt(iconSvg, '#000', 17, 17, 21)}</mask>` +
      circle(17, 17, 16, white, 'mask="url(#icon)"'),
  )

const outlinedCircle = (size: number, colour: string, fill: string) =>
  circle(size / 2, size / 2, size * 0.42, fill, `stroke="${colour}" stroke-width="${size * 0.06}"`)

/** Returns the SVG picture of an empty check box or radio button: a circle. */
export const ring = (size: number, colour: string, fill = 'none') =>
  picture(size, outlinedCircle(size, colour, fill))
/** Returns the SVG picture of a selected check box: a filled circle with a tick. */
export const ticked = (size: number, colour: string, edgeColour = colour) =>
  picture(
    size,
    outlinedCircle(size, edgeColour, colour) + iconAt(Check, white, size / 2, size * 0.51, size * 0.6),
  )
/** Returns the SVG picture of a selected radio button: a circle with a dot in it. */
export const radio = (size: number, colour: string) =>
  picture(size, outlinedCircle(size, colour, 'none') + circle(size / 2, size / 2, size * 0.23, colour))

/**
 * Returns the SVG picture of a switch. `colour` is its background, `knobX` the position of its round knob: 28 for off,
 * 68 for on.
 */
export const toggleSwitch = (colour: string, knobX: number) =>
  picture(
    [96, 56],
    `<rect x="2" y="2" width="92" height="52" rx="26" fill="${colour}"/>${circle(knobX, 28, 22, white)}`,
  )

/** Returns an SVG picture with a dot in its middle. */
export const dot = (size: number, radius: number, colour: string) =>
  picture(size, circle(size / 2, size / 2, radius, colour))

/** Returns an SVG picture that is filled with one colour. */
export const bar = (size: [number, number], colour: string) =>
  picture(size, `<path fill="${colour}" d="M0 0h${size[0]}v${size[1]}H0z"/>`, 'none')

/** Returns an SVG picture: the line between a flight's departure and arrival, without an arrowhead. */
export const flightLine = (colour: string) =>
  picture([400, 4], `<path fill="${colour}" d="M0 2h400v2H0z"/>`, 'none')
/** Returns an SVG picture: the arrowhead for the line between a flight's departure and arrival. */
export const flightHead = (colour: string) =>
  picture([26, 4], `<path fill="${colour}" d="M0 2h14L10 0h3l13 4H0z"/>`, 'none')
/** Returns an SVG picture: a plane on a dotted line, for the space between a flight's departure and arrival times. */
export const flightPlane = (colour: string) =>
  picture(
    [174, 36],
    `<path stroke="${colour}" stroke-width="2" stroke-dasharray="1 8" d="M6 18h52M116 18h52"/>` +
      iconAt(Plane, colour, 87, 18, 32, { turn: 45, fill: colour }),
  )

/**
 * Returns the SVG picture of the line under a field of the card with an invoice title (发票抬头). The line fades out at
 * both ends and has a ring in its middle. `colour` must be in the form #rrggbb.
 */
export const underline = (colour: string) =>
  picture(
    [298, 18],
    gradient('line', [`${colour}00`, colour, `${colour}00`], 'right') +
      `<path fill="url(#line)" d="M0 8h298v2H0z"/>${circle(149, 9, 6, white, `stroke="${colour}" stroke-width="3"`)}`,
  )

/**
 * Returns two SVG pictures of the character `word`, such as 去, with their file names as keys. For the `name` "forth":
 * - `forth_s.png`: a triangle for the corner of a row
 * - `forth_b.png`: a disc for the corner of an icon
 */
export const directionBadges = (name: string, word: string, colour: string) => ({
  [`${name}_s.png`]: picture(
    52,
    `<path fill="${colour}" d="M0 10A10 10 0 0 1 10 0H52L0 52z"/>${text(word, 17, 17, 22)}`,
  ),
  [`${name}_b.png`]: picture(
    46,
    circle(23, 23, 21, colour, 'stroke="#fff" stroke-width="3"') + text(word, 23, 23, 24),
  ),
})

/**
 * Returns the SVG picture of a ribbon at the edge of an application's card. It shows the type of the application as one
 * character, such as 差.
 */
export const ribbon = (word: string, colour: string) =>
  picture([26, 40], `<path fill="${colour}" d="M0 0h26v40l-13-8L0 40z"/>${text(word, 13, 16, 18)}`)

/**
 * Returns the SVG picture of the placeholder for a person's photograph: a head and shoulders in a light blue circle.
 * `edgeColour` adds an edge to the circle.
 */
export const personPlaceholder = (size: number, edgeColour = 'none') =>
  picture(
    size,
    `<g transform="scale(${size / 48})"><clipPath id="disc">${circle(24, 24, 23, white)}</clipPath>${circle(24, 24, 23, '#d5eefb')}` +
      `<g clip-path="url(#disc)">${circle(24, 19, 8.5, '#5fb9e6')}<path fill="#5fb9e6" d="M6 48c0-11 8-17 18-17s18 6 18 17z"/></g>` +
      `${circle(24, 24, 22.6, 'none', `stroke="${edgeColour}" stroke-width="2"`)}</g>`,
  )

/** Returns the SVG picture of the printed heading of an invoice, such as 增值税普通发票, with a double line below. */
export function invoiceHeading(words: string): string {
  const half = words.length * 23 + 20
  const line = `<path stroke="#9a5a2c" stroke-width="2" d="M${311 - half} 62h${2 * half}m0 7h${-2 * half}"/>`
  return picture([622, 82], text(words, 311, 31, 38, { colour: '#9a5a2c', weight: 500, spacing: 8 }) + line)
}

/**
 * Returns an object with SVG pictures of the ten digits of a countdown, drawn in `colour` without a background. The
 * keys are the file names: for the name "red", `red_00.png` to `red_09.png`.
 */
export const countdownDigits = (name: string, colour: string) =>
  Object.fromEntries(
    [...'0123456789'].map((digit) => [
      `${name}_0${digit}.png`,
      picture([26, 36], lettering(digit, 13, 18, 27, colour, 2.3)),
    ]),
  )

/**
 * Returns the SVG picture of an edition's app icon: a square with a gradient between `colours`, and the SVG element
 * `logo` in front of it. The square is 160 wide, so centre the logo at (80, 80).
 */
export const appIcon = (colours: [string, string], logo: string) =>
  picture(
    160,
    `${gradient('ground', colours, 'corner')}<rect width="160" height="160" rx="36" fill="url(#ground)"/>${logo}`,
  )

/**
 * Returns the SVG picture of an airline's logo: its code of two characters on a disc. The code decides the disc's
 * colour.
 */
export function airlineLogo(code: string): string {
  const colours = [blue, coral, teal, indigo, green, orange]
  const colour = colours[parseInt(code, 36) % colours.length] ?? blue
  return picture(39, circle(19.5, 19.5, 18.5, colour) + text(code, 19.5, 19.5, 17, { weight: 600 }))
}
