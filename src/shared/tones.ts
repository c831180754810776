// The colours of each role. Widgets take a role, as in `tone="danger"`; only this file has the colours for it.
import { colours } from '../phone/colours'

const { blue, ink, grey, pale, red, orange, green, white, slate, tint } = colours

/** The colours of texts, amounts and icons. */
export const tones = {
  plain: ink,
  quiet: grey,
  faint: pale,
  active: blue,
  money: orange,
  done: green,
  danger: red,
  /** the next three are for orders: confirmed, ended, changed after booking */
  stay: '#66bf3a',
  over: slate,
  changed: '#238eed',
  /** the open category or tab of a search */
  open: '#238eed',
  /** a link to another document */
  reference: '#0066ff',
  save: '#007aff',
  /** a room that the guest pays at the hotel */
  payThere: '#fa4e6e',
  /** on iOS: accounting values that are preset and that the user hasn't checked yet */
  proposed: '#1a535c',
  ring: '#1ba1e2',
  count: '#db3652',
}
export type Tone = keyof typeof tones

/** A button's gradient from `top` to `bottom`, and the colour of its text, white by default. */
export interface ButtonColours {
  top: string
  bottom: string
  color?: string
}
const flat = (colour: string, color?: string): ButtonColours => ({ top: colour, bottom: colour, color })

export const buttonColours = {
  main: { top: '#78c6f6', bottom: blue },
  even: flat(blue),
  pressed: { top: '#00a5f5', bottom: '#51befa' },
  /** the button's action is running */
  waiting: flat('#888888'),
  danger: { top: '#ff5e5e', bottom: '#f02929' },
  agree: { top: '#35eab1', bottom: '#06d46c' },
  book: { top: '#ffcc00', bottom: '#ffa413' },
  signIn: { top: '#ffc533', bottom: '#ffa852' },
  signOut: flat(red),
  /** at the foot of short forms */
  submit: flat('#409fd6'),
  refuse: flat('#f1716c'),
  save: flat('#a0d468'),
  /** below the list of consumption records */
  choose: flat('#4a90e2'),
  incomplete: flat('#cacaca'),
  delegate: flat(orange),
  delete: flat('#e30000'),
  nothingMarked: flat('#c1c1c1'),
  /** white, beside or below a main button */
  clear: flat(white, grey),
  remove: flat(white, red),
} satisfies Record<string, ButtonColours>
export type ButtonTone = keyof typeof buttonColours

/** The colours of a short text in a frame; `edge` if the frame has another colour than the text. */
export interface TagLook {
  color?: string
  background?: string
  edge?: string
}

export const tags = {
  done: { color: green },
  department: { color: '#238eed', background: 'rgba(0, 139, 255, 0.1)' },
  /** the payer of a consumption record: two for the list of records, two for a claim */
  companyPaid: { color: '#005194', background: 'rgba(0, 139, 255, 0.1)' },
  selfPaid: { color: '#f06100', background: 'rgba(255, 178, 117, 0.1)' },
  companyLine: { color: '#0073b1', edge: '#0073b1', background: '#f2faff' },
  ownLine: { color: '#fc8a5a', edge: '#f29b76', background: '#fff9f6' },
} satisfies Record<string, TagLook>
export type TagTone = keyof typeof tags

/** The colours of a card's buttons. */
export const cardButtons = {
  quiet: { color: grey, edge: '#acacac' },
  active: { color: blue, edge: blue },
}

/** The colours of the flag at the edge of an unread message: `bulletin` for announcements, `fresh` for all others. */
export const flags = { bulletin: '#4e95fa', fresh: '#f00' }

export const backgrounds = {
  /** a copy of a consumption record */
  copied: '#e4fae4',
  /** a consumption record that a colleague has handed over */
  delegated: '#FFFBDA',
  /** a consumption record that the system has created without an amount */
  noted: '#f6ac00',
  /** a tab of the hotel search that isn't open */
  closedTab: '#f3f3f3',
  guest: '#d7f2fd',
  passenger: '#d9ecf7',
  /** a person within the company's travel standard, and one who exceeds it */
  within: 'rgba(130, 211, 241, 0.2)',
  beyond: 'rgba(241, 130, 130, 0.2)',
  /** the header of the main pages, by edition */
  head: '#1c3355',
  headMv: '#0a76c6',
}

/**
 * Tabs at the foot of a page: the text colours of the home page's tabs, and the background colours of the tabs in
 * `app.vue`.
 */
export const footTabs = { mainOpen: '#004f94', main: '#00a9ff', roleOpen: '#2f8dc3', role: '#409fd6' }

/** The colours of the outbound and the return flight. */
export const directionColours = {
  there: { color: '#82d3f1', background: tint },
  back: { color: '#f19ec2', background: '#fcecf3' },
}

/** The colours of approval steps that are still to come. The page chooses one. */
export const upcomingTones = { dark: '#dcdcdc', light: '#e0e0e0' } as const
export type UpcomingTone = keyof typeof upcomingTones
