// Drawings that replace the photographs of hotels. The same name always gives the same drawing.
import { lookUp } from '#domain/codes/code'
import { inTurn } from '../in-turn'

const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0, opacity = 1) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" opacity="${opacity}"/>`

const grid = (columns: number, rows: number, draw: (column: number, row: number) => string) =>
  Array.from({ length: columns * rows }, (_, index) =>
    draw(index % columns, Math.floor(index / columns)),
  ).join('')

type Colours = readonly [wall: string, floor: string, furniture: string, light: string]

const palettes: Colours[] = [
  ['#dfeaf2', '#b9a58f', '#3f6b8c', '#f7fbfe'],
  ['#efe6da', '#a88f74', '#8c5f3f', '#fffaf3'],
  ['#e3ece4', '#a3a089', '#4f7a63', '#f8fcf8'],
  ['#e9e4ef', '#a5979f', '#665a85', '#fbf9fe'],
]

/** The drawings of a hotel, by name. `variant` is a number from 0 to 6 that makes the hotels look different. */
const scenes: Record<string, (colours: Colours, variant: number) => string> = {
  outside([, , wall, light], variant) {
    const floors = 6 + (variant % 3)
    const top = 420 - floors * 44
    const lit = (column: number, row: number) => ((column * 7 + row * 5 + variant) % 4 ? light : '#ffd98a')
    return (
      box(0, 0, 640, 480, '#a9d3ee') +
      `<circle cx="${110 + variant * 20}" cy="90" r="34" fill="#fff" opacity=".7"/>` +
      box(40, 250, 150, 180, wall, 4, 0.45) +
      box(470, 210, 130, 220, wall, 4, 0.35) +
      box(170, top, 300, 440 - top, wall, 6) +
      grid(6, floors - 1, (x, y) => box(190 + x * 46, top + 24 + y * 44, 30, 26, lit(x, y), 2)) +
      box(270, 384, 100, 56, light, 3) +
      box(0, 436, 640, 44, '#8b9aa5')
    )
  },
  room: ([wall, floor, cloth, light], variant) =>
    box(0, 0, 640, 480, wall) +
    box(0, 370, 640, 110, floor) +
    box(variant % 2 ? 430 : 50, 60, 160, 170, '#bfe0f3', 4) +
    box(150, 190, 340, 130, cloth, 14) +
    box(130, 300, 380, 100, light, 12) +
    box(130, 340, 380, 60, cloth, 12, 0.75) +
    box(175, 270, 110, 44, '#fff', 14) +
    box(355, 270, 110, 44, '#fff', 14) +
    box(60, 320, 50, 80, cloth, 4) +
    box(70, 280, 30, 34, '#ffe2a3', 6),
  bathroom: ([wall, floor, , light]) =>
    box(0, 0, 640, 480, wall) +
    grid(8, 5, (x, y) => box(x * 80 + 2, y * 74 + 2, 76, 70, light, 2, 0.5)) +
    box(0, 370, 640, 110, floor) +
    box(90, 90, 170, 170, '#cfe6f2', 85) +
    box(80, 300, 190, 30, '#fff', 8) +
    box(330, 280, 260, 110, '#fff', 40),
  lobby: ([wall, floor, desk, light]) =>
    box(0, 0, 640, 480, wall) +
    box(0, 350, 640, 130, floor) +
    grid(3, 1, (x) => box(130 + x * 160, 0, 4, 90, desk) + box(102 + x * 160, 90, 60, 30, '#ffe2a3', 15)) +
    box(110, 250, 420, 130, desk, 8) +
    box(90, 236, 460, 22, light, 6),
  restaurant: ([wall, floor, chair, light]) =>
    box(0, 0, 640, 480, wall) +
    box(0, 340, 640, 140, floor) +
    box(60, 50, 520, 150, '#bfe0f3', 4) +
    grid(3, 1, (x) => box(50 + x * 190, 250, 50, 140, chair, 8) + box(70 + x * 190, 290, 130, 18, light, 6)) +
    grid(3, 1, (x) => box(128 + x * 190, 308, 12, 90, chair)),
}

/**
 * Returns a picture of a hotel as SVG text: "hotel-10101001-outside-7" is the drawing `outside` for the hotel 10101001.
 * The last number, a picture size or a room, makes no difference. Returns undefined if `scenes` has no such drawing.
 */
export function hotelPicture(name: string): string | undefined {
  const [, hotelId, scene = ''] = /^hotel-(\d{8})-([a-z]+)(?:-\d+)?$/.exec(name) ?? []
  const draw = lookUp(scenes, scene)
  if (!draw) return undefined
  const content = draw(inTurn(palettes, Number(hotelId)), Number(hotelId) % 7)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="480" viewBox="0 0 640 480">${content}</svg>`
}
