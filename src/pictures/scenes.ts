// Backgrounds, landscapes and illustrations, which are made of a few simple shapes.
import { BedDouble, Luggage, Plane, ReceiptJapaneseYen, ScanQrCode, Stamp, Utensils } from 'lucide-static'
import { blue, circle, gradient, green, grey, iconAt, ink, orange, pale, picture, text, white } from './draw'

type Area = [width: number, height: number]

const scene = (area: Area, colours: string[], content = '', towards: 'down' | 'corner' = 'down') =>
  picture(
    area,
    `${gradient('ground', colours, towards)}<path fill="url(#ground)" d="M0 0h${area[0]}v${area[1]}H0z"/>${content}`,
    'slice',
  )

/**
 * Returns an SVG element: hills across the whole width of the picture. `top` is their height above the lower edge,
 * `swell` how much they rise and fall.
 */
function hills([width, height]: Area, top: number, swell: number, colour: string, opacity = 1): string {
  const [y, quarter] = [height - top, width / 4]
  return `<path fill="${colour}" fill-opacity="${opacity}" d="M0 ${y}q${quarter / 2} ${-swell} ${quarter} 0t${quarter} 0t${quarter} 0t${quarter} 0V${height}H0z"/>`
}

const cloud = (x: number, y: number, size: number, opacity = 0.5, colour = white) =>
  `<path fill="${colour}" fill-opacity="${opacity}" transform="translate(${x} ${y}) scale(${size})" d="M16 40a12 12 0 0 1-1-24a18 18 0 0 1 33-8a15 15 0 0 1 23 10a11 11 0 0 1 3 22z"/>`

const glow = (x: number, y: number, radius: number, colour = white, opacity = 0.12) =>
  circle(x, y, radius, colour, `fill-opacity="${opacity}"`)

const skyline: Area[] = [
  [70, 120],
  [54, 190],
  [86, 150],
  [48, 240],
  [74, 110],
  [60, 200],
  [92, 140],
  [50, 170],
  [66, 260],
  [80, 130],
  [56, 180],
  [70, 110],
]
const houses = (factor: number): Area[] => skyline.map(([width, height]) => [width, height * factor])

/**
 * Returns SVG elements: a row of houses, which begins at `x`. `base` is the `y` of the ground. `row` has the width and
 * height of each house. `light` is the colour of the windows; without it, the houses have none.
 */
function town(x: number, base: number, row: Area[], colour: string, opacity = 1, light?: string): string {
  let left = x
  let walls = ''
  let windows = ''
  for (const [width, height] of row) {
    walls += `M${left} ${base}v${-height}h${width}v${height}z`
    for (let up = 30; up < height - 10; up += 30)
      for (let across = 10; across < width - 12; across += 20)
        if ((up / 10 + across / 4 + width) % 4 > 1) windows += `M${left + across} ${base - up}h8v12h-8z`
    left += width + 6
  }
  return (
    `<path fill="${colour}" fill-opacity="${opacity}" d="${walls}"/>` +
    (light ? `<path fill="${light}" fill-opacity=".55" d="${windows}"/>` : '')
  )
}

/** Returns SVG elements: a dotted line along `path`, and a plane at the point (`x`, `y`). */
const flightPath = (path: string, x: number, y: number, size: number, turn: number, colour = white) =>
  `<path stroke="${colour}" stroke-opacity=".6" stroke-width="${size / 14}" stroke-dasharray="1 ${size / 4}" d="${path}"/>` +
  iconAt(Plane, colour, x, y, size, { turn, fill: colour })

const managerHead = (colours: string[], lightColour: string, farOpacity: number, nearOpacity: number) =>
  scene(
    [750, 420],
    colours,
    glow(640, 60, 220, lightColour, 0.08) +
      glow(640, 60, 130, lightColour, 0.08) +
      hills([750, 420], 90, 60, white, farOpacity) +
      hills([750, 420], 40, 40, white, nearOpacity),
    'corner',
  )

/** Returns an SVG picture as wide as the screen: a card with round corners, and a margin to its left and right. */
const card = (colours: [string, string], towards: 'right' | 'corner', content: string) =>
  picture(
    [750, 160],
    `${gradient('ground', colours, towards)}<clipPath id="card"><rect x="20" width="710" height="160" rx="16"/></clipPath>` +
      `<g clip-path="url(#card)"><path fill="url(#ground)" d="M20 0h710v160H20z"/>${content}</g>`,
  )

const banner = (words: string, iconSvg: string, colours: [string, string]) =>
  card(
    colours,
    'corner',
    glow(640, 80, 110) +
      glow(640, 80, 70) +
      iconAt(iconSvg, white, 640, 80, 76) +
      text(words, 60, 80, 36, { weight: 600, anchor: 'start' }),
  )

/** Returns the SVG picture behind the card of an upcoming flight or hotel stay. */
const orderCard = (iconSvg: string, colours: [string, string]) =>
  card(colours, 'right', `<g opacity=".5">${iconAt(iconSvg, white, 650, 84, 130)}</g>`)

/** Returns the SVG background of a ticket: white to the left of the perforation, coloured to the right. */
const ticket = (height: number, colour: string) =>
  picture(
    [730, height],
    `<path fill="#fff" d="M0 12A12 12 0 0 1 12 0H500a12 12 0 0 0 24 0H718a12 12 0 0 1 12 12V${height - 12}a12 12 0 0 1-12 12H524a12 12 0 0 0-24 0H12a12 12 0 0 1-12-12z"/>` +
      `<path fill="${colour}" fill-opacity=".1" d="M512 12a12 12 0 0 0 12-12H718a12 12 0 0 1 12 12V${height - 12}a12 12 0 0 1-12 12H524a12 12 0 0 0-12-12z"/>` +
      `<path stroke="${colour}" stroke-opacity=".6" stroke-width="2" stroke-dasharray="2 9" d="M512 24V${height - 22}"/>`,
    'none',
  )

/** Returns an SVG picture: a white cross in a white ring, for the button that closes a dialog or a card. */
export const closeRing = (size: number) =>
  picture(
    size,
    `<g transform="scale(${size / 90})" stroke="#fff" stroke-width="4"><circle cx="45" cy="45" r="32"/><path d="M34 34l22 22M56 34L34 56"/></g>`,
  )

/** The shadow behind a bar at the lower edge of a page. It gets darker downwards. */
export const shadow = picture(
  [750, 115],
  `${gradient('shade', ['#5a6b8000', '#5a6b8047'], 'down')}<path fill="url(#shade)" d="M0 0h750v115H0z"/>`,
  'none',
)

/** The stamp 查验通过 on an invoice that has been verified. */
export const stamp = picture(
  [166, 150],
  `<g transform="rotate(-18 83 75)" opacity=".75"><g stroke="${green}"><circle cx="83" cy="75" r="64" stroke-width="4"/><circle cx="83" cy="75" r="54" stroke-width="1.5"/>` +
    `<path stroke-width="2" d="M36 54h94M36 96h94"/></g>${text('查验通过', 83, 75, 27, { colour: green, weight: 600 })}` +
    `<g fill="${green}"><circle cx="83" cy="38" r="4"/><circle cx="69" cy="41" r="3"/><circle cx="97" cy="41" r="3"/><circle cx="83" cy="112" r="4"/><circle cx="69" cy="109" r="3"/><circle cx="97" cy="109" r="3"/></g></g>`,
)

/** The pin that marks a place on a map. */
export const marker = picture(
  [56, 68],
  `<ellipse cx="28" cy="63" rx="11" ry="4" fill="#000" fill-opacity=".18"/><path fill="${blue}" stroke="#fff" stroke-width="3" d="M28 62C16 47 6 38 6 25a22 22 0 0 1 44 0c0 13-10 22-22 37z"/><circle cx="28" cy="25" r="8" fill="#fff"/>`,
)

const emptyState = picture(
  [385, 360],
  `<ellipse cx="192" cy="190" rx="160" ry="140" fill="#eef6fb"/><ellipse cx="192" cy="292" rx="118" ry="14" fill="#dceaf4"/>` +
    cloud(36, 84, 1, 1, '#dcedf7') +
    cloud(286, 128, 0.8, 1, '#dcedf7') +
    `<rect x="140" y="84" width="150" height="196" rx="14" fill="#d5e8f4"/>` +
    `<rect x="118" y="62" width="150" height="196" rx="14" fill="#fff" stroke="#cfe3f0" stroke-width="4"/>` +
    `<circle cx="193" cy="126" r="38" fill="#e3f4fd"/>${iconAt(ReceiptJapaneseYen, '#63c4f0', 193, 126, 46)}` +
    `<path stroke="#dbe8f1" stroke-width="10" d="M146 196h94M146 224h62"/>` +
    `<g stroke="#a9d9f1" stroke-width="5"><path d="M78 218v20M68 228h20M316 76v16M308 84h16"/><circle cx="92" cy="58" r="7"/></g>`,
)

const tall: Area = [750, 1624]

export const pictures: Record<string, string> = {
  'bill-add.png': emptyState,

  // Backgrounds of whole screens
  'login_bg.png': scene(
    tall,
    ['#0a2747', '#0f4d83', '#1685c6'],
    glow(640, 250, 260, '#5cc4ff', 0.1) +
      glow(640, 250, 170, '#5cc4ff', 0.1) +
      flightPath('M-20 1290C180 1130 420 1190 610 1050', 644, 1022, 60, 14) +
      hills(tall, 330, 110, '#0b3d6b', 0.5) +
      town(0, 1624, houses(1.5), '#08305a', 0.55) +
      hills(tall, 180, 60, '#072a4f', 0.75),
  ),
  'fly_bg.png': scene(
    tall,
    ['#0b83d6', '#4ebcf5', '#bfe8fc', '#f3fafe'],
    glow(120, 160, 210) +
      cloud(500, 250, 2.2, 0.35) +
      cloud(40, 330, 1.8, 0.3) +
      flightPath('M-10 420C160 420 330 330 470 230', 520, 190, 90, 12) +
      hills(tall, 220, 90, '#8fd3f5', 0.45) +
      hills(tall, 120, 60, '#6cc3ef', 0.45),
  ),
  'hotel_bg.png': scene(
    tall,
    ['#1d3767', '#4b629f', '#a58bb0', '#f1b58f'],
    glow(590, 260, 70, '#ffe6c4', 0.9) +
      glow(590, 260, 120, '#ffe6c4', 0.14) +
      town(-20, 1640, houses(2.3), '#33467c', 0.5) +
      town(-50, 1640, houses(1.6), '#1c2c55', 0.9, '#ffd58a'),
  ),
  'bg.png': scene(
    [750, 1344],
    ['#eaf6fd', '#ffffff'],
    `<path fill="#13a0ea" d="M0 0h750v210C520 330 260 140 0 270z"/><path fill="#0d86d0" d="M0 0h750v130C560 250 230 90 0 190z"/>` +
      hills([750, 1344], 170, 80, '#d6edfa') +
      hills([750, 1344], 90, 50, '#bfe2f6'),
  ),
  'vy_about_bg.png': scene(
    [750, 1344],
    ['#101c33', '#1e3a62', '#2f6284'],
    glow(375, 340, 330, '#7fb6e0', 0.08) +
      glow(375, 340, 220, '#7fb6e0', 0.08) +
      hills([750, 1344], 330, 120, '#16304f', 0.6) +
      hills([750, 1344], 200, 80, '#0f2340', 0.7),
  ),

  // Backgrounds of title bars and page headers
  'fly_header.png': scene(
    [750, 236],
    ['#0b7ccd', '#2ba9ef'],
    cloud(560, 120, 2.2, 0.16) + cloud(30, 60, 1.7, 0.12) + glow(390, -40, 200, white, 0.07),
    'corner',
  ),
  'hotel_title.png': scene(
    [750, 216],
    ['#20447c', '#4a7db8'],
    town(-10, 216, houses(0.55), '#17345f', 0.45),
    'corner',
  ),
  'meal_bg.png': scene(
    [750, 300],
    ['#d95f35', '#ee8a4a'],
    `<g stroke="#fff" stroke-opacity=".14" stroke-width="6"><circle cx="640" cy="210" r="120"/><circle cx="640" cy="210" r="84"/></g><g opacity=".16">${iconAt(Utensils, white, 130, 190, 150)}</g>`,
    'corner',
  ),
  'manager_header_empty_bg.png': managerHead(['#0a76c6', '#25aaf2'], white, 0.1, 0.14),
  'vy_manager_header_empty_bg.png': managerHead(['#14233f', '#2c5d83'], '#f3c77b', 0.06, 0.08),
  'mine_header_bg.png': scene(
    [750, 230],
    ['#17324f', '#245f8c'],
    glow(90, 40, 150, white, 0.05) +
      hills([750, 230], 60, 50, white, 0.06) +
      hills([750, 230], 24, 30, white, 0.07),
    'corner',
  ),
  'my_bg.png': scene(
    [750, 426],
    ['#bfe6fb', '#3f9fda', '#0c5d9a'],
    cloud(70, 190, 1.8, 0.35) +
      hills([750, 426], 130, 70, '#0b5490', 0.35) +
      hills([750, 426], 60, 50, '#084676', 0.5),
    'corner',
  ),
  'header.png': scene(
    [750, 128],
    ['#0b7ccd', '#2ba9ef'],
    text('商旅费控', 28, 84, 36, { weight: 600, spacing: 4, anchor: 'start' }) + cloud(420, 40, 1.6, 0.14),
    'corner',
  ),
  'pay_bg.png': scene(
    [750, 200],
    ['#0b7ccd', '#2ba9ef'],
    glow(70, 180, 130, white, 0.08) + glow(690, 20, 110, white, 0.08) + glow(690, 20, 60, white, 0.08),
    'corner',
  ),
  'pay_done.png': scene(
    [750, 320],
    ['#e9f8ef', '#f6f6f6'],
    glow(375, 160, 120, green, 0.1) +
      glow(375, 160, 88, green, 0.14) +
      `<circle cx="375" cy="160" r="60" fill="${green}"/><path stroke="#fff" stroke-width="11" d="M348 162l19 19l36-40"/>` +
      `<g stroke-width="7"><path stroke="${orange}" d="M206 96l14 14M560 214l-14-12"/><path stroke="${blue}" d="M540 92l-12 14M214 228l14-10"/><path stroke="${green}" d="M170 166h16M566 156h16"/></g>`,
  ),

  // Backgrounds of cards
  'box_bg.png': picture(
    [690, 640],
    `<rect x="4" y="8" width="682" height="630" rx="16" fill="#0a5a94" fill-opacity=".1"/><rect x="4" y="4" width="682" height="628" rx="16" fill="#fff"/>`,
    'none',
  ),
  'flight1_bg.png': scene(
    [750, 208],
    ['#eaf7fe', '#ffffff'],
    cloud(20, 20, 1.5, 0.8) + cloud(600, 34, 1.7, 0.8),
  ),
  'flight2_bg.png': ticket(362, '#41b9ec'),
  'flight2_red_bg.png': ticket(362, '#ee7fb0'),
  'flight3_bg.png': ticket(252, '#41b9ec'),
  'hotel_pre.png': picture(
    [730, 278],
    `<clipPath id="a"><rect width="730" height="278" rx="12"/></clipPath><g clip-path="url(#a)"><path fill="#fff" d="M0 0h730v278H0z"/>${town(330, 278, houses(0.5), '#41b9ec', 0.09)}</g>`,
    'none',
  ),
  'index_fly_bg.png': orderCard(Plane, ['#e8f7ff', '#b5e4fb']),
  'index_hotel_bg.png': orderCard(BedDouble, ['#fff5e3', '#ffdfa8']),

  // Wide pictures within a page: banners and landscapes
  'banner_placehold.png': scene(
    [750, 380],
    ['#0a76c6', '#47bdf5', '#bfe8fc'],
    glow(650, 110, 56, white, 0.5) +
      cloud(300, 100, 1.5, 0.4) +
      cloud(40, 130, 1.3, 0.3) +
      flightPath('M-10 300C150 300 330 270 470 190', 520, 160, 70, 12) +
      town(0, 380, houses(0.5), '#0a5c9c', 0.25) +
      hills([750, 380], 40, 40, '#0a5c9c', 0.4),
  ),
  'vy_banner_placehold.png': scene(
    [750, 380],
    ['#14233f', '#3b6a92', '#e9b98a'],
    glow(600, 210, 60, '#ffe3b8', 0.9) +
      glow(600, 210, 110, '#ffe3b8', 0.15) +
      flightPath('M-10 250C120 260 260 230 380 160', 424, 136, 64, 12) +
      hills([750, 380], 110, 90, '#274a70', 0.7) +
      hills([750, 380], 50, 50, '#14233f', 0.85),
  ),
  'banner_ad1.png': banner('机票酒店，一站订好', Plane, ['#0b83d6', '#35b7f7']),
  'banner_ad2.png': banner('发票扫一扫，报销更省心', ScanQrCode, ['#189e8c', '#3dc8a0']),
  'banner_ad3.png': banner('出差申请，随手就办', Luggage, ['#4a6fd0', '#7aa0f2']),
  'banner_ad4.png': banner('移动审批，不误行程', Stamp, ['#df6a3c', '#f59a5c']),
  'fly_instructor.png': picture(
    [690, 120],
    `<rect width="690" height="120" rx="16" fill="#fff" fill-opacity=".92"/><circle cx="70" cy="60" r="34" fill="#e3f4fd"/>${iconAt(Luggage, blue, 70, 60, 42)}` +
      text('乘机指南', 126, 44, 30, { colour: ink, weight: 600, anchor: 'start' }) +
      text('证件、行李与安检须知', 126, 82, 22, { colour: grey, anchor: 'start' }) +
      `<path stroke="${pale}" stroke-width="3" d="M648 50l10 10l-10 10"/>`,
  ),
  'middle.png': scene(
    [750, 260],
    ['#35b1f2', '#a9e0fb'],
    cloud(70, 50, 1.6, 0.6) +
      cloud(540, 30, 1.9, 0.5) +
      flightPath('M120 200C250 200 360 160 450 110', 494, 88, 60, 12) +
      town(0, 260, houses(0.42), '#0a76c6', 0.22) +
      hills([750, 260], 30, 30, '#0a76c6', 0.35),
  ),
  'footer.png': scene(
    [730, 165],
    ['#e4f5fe', '#c2e8fb'],
    cloud(60, 30, 1.2, 0.8) +
      cloud(560, 24, 1.4, 0.8) +
      hills([730, 165], 60, 50, '#7fcdf2', 0.5) +
      hills([730, 165], 30, 30, '#4db7ea', 0.5),
  ),

  // Placeholders for photographs
  '01.jpg': scene(
    [750, 460],
    ['#5cb8ee', '#d8f1fd'],
    glow(560, 130, 50, '#fff3c9', 1) +
      cloud(90, 70, 1.6, 0.8) +
      `<path fill="#8fb6d4" d="M0 330L150 170L260 280L400 120L560 290L660 210L750 290V460H0z"/><path fill="#fff" d="M400 120l-44 50l24-8l18 18l20-16l26 10zM150 170l-36 38l20-4l16 12l16-14l16 2z"/>` +
      hills([750, 460], 140, 70, '#6fbf8f') +
      hills([750, 460], 70, 50, '#4ea678'),
  ),
  '02.jpg': scene(
    [750, 460],
    ['#f7b98b', '#fde6cf'],
    glow(375, 250, 70, '#fff6df', 1) +
      `<path fill="#4c9fc4" d="M0 270h750v190H0z"/><path fill="#fff6df" fill-opacity=".5" d="M305 276h140l-20 14H325zM290 306h170l-30 12H330zM320 336h110l-24 10h-60z"/>` +
      `<path fill="#fff" d="M580 200v110h-66zM590 226v84h44z"/><path fill="#2f5f7d" d="M500 320h150l-22 30H522z"/>` +
      hills([750, 460], 50, 30, '#2f7fa6', 0.6),
  ),
  '1.jpg': scene(
    [156, 186],
    ['#6cc3ef', '#d9f1fd'],
    glow(126, 34, 14, '#fff3c9', 1) +
      town(
        20,
        170,
        [
          [34, 78],
          [54, 120],
          [22, 60],
        ],
        '#3c6f9c',
        1,
        '#ffe2a3',
      ) +
      `<path fill="#4ea678" d="M0 166h156v20H0z"/>`,
  ),

  // The notice about a new version
  'show_banner_tip_bg.png': picture(
    [610, 888],
    `${gradient('ground', ['#0b83d6', '#35b7f7'], 'corner')}<clipPath id="card"><rect width="610" height="888" rx="28"/></clipPath><g clip-path="url(#card)"><path fill="#fff" d="M0 0h610v888H0z"/><path fill="url(#ground)" d="M0 0h610v380C420 460 190 460 0 380z"/>` +
      glow(305, 140, 150, white, 0.08) +
      glow(305, 140, 100, white, 0.1) +
      cloud(60, 190, 1.3, 0.35) +
      cloud(440, 120, 1.2, 0.3) +
      `<g transform="translate(305 140)"><path fill="#ffd27a" d="M-14 62h28L0 104z"/><path fill="#d5eefb" d="M-30 22L-56 66h34zM30 22L56 66H22z"/><path fill="#fff" d="M0-92C34-58 38-10 26 64h-52C-38-10-34-58 0-92z"/><circle cy="-16" r="15" fill="${blue}"/></g></g>`,
  ),
  'banner_tip_btn.png': picture(
    [330, 110],
    `${gradient('ground', ['#0b90e2', '#35b7f7'], 'right')}<rect x="10" y="20" width="310" height="80" rx="40" fill="#0b83d6" fill-opacity=".2"/><rect x="10" y="12" width="310" height="80" rx="40" fill="url(#ground)"/>` +
      text('立即更新', 165, 52, 32, { weight: 600 }),
  ),

  'unopen.png': picture(
    400,
    `<ellipse cx="200" cy="206" rx="176" ry="150" fill="#eef6fb"/><ellipse cx="200" cy="326" rx="130" ry="14" fill="#dceaf4"/>` +
      cloud(30, 100, 1.1, 1, '#dcedf7') +
      cloud(300, 140, 0.9, 1, '#dcedf7') +
      `<path fill="#d5e8f4" d="M130 322V150a70 70 0 0 1 140 0v172z"/><path fill="#fff" stroke="#cfe3f0" stroke-width="4" d="M118 322V146a74 74 0 0 1 148 0v176z"/><path stroke="#dbe8f1" stroke-width="6" d="M144 322V150a48 48 0 0 1 96 0v172"/><circle cx="226" cy="236" r="7" fill="#63c4f0"/>` +
      `<path stroke="#a9d9f1" stroke-width="4" d="M156 158l36-42l36 42"/>${circle(192, 114, 6, '#63c4f0')}<rect x="140" y="158" width="104" height="46" rx="8" fill="#63c4f0"/>${text('筹备中', 192, 181, 24)}`,
  ),
}
