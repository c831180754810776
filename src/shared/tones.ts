// What a colour says. Widgets take a role, as `tone="danger"`; how it looks stands here alone.
import { colours } from '../phone/colours'

const { blue, ink, grey, pale, red, orange, green, white, slate, tint } = colours

/** Words, amounts and signs. */
export const tones = {
  plain: ink,
  quiet: grey,
  faint: pale,
  active: blue,
  money: orange,
  done: green,
  danger: red,
  /** orders: what was confirmed, what is over, and what was changed afterwards */
  stay: '#66bf3a',
  over: slate,
  changed: '#238eed',
  /** what is open in a search that has categories */
  open: '#238eed',
  /** leads to another document */
  reference: '#0066ff',
  save: '#007aff',
  /** a room that the guest pays for himself */
  payThere: '#fa4e6e',
  /** accounting values that nobody has looked through yet, on an iPhone */
  proposed: '#1a535c',
  ring: '#1ba1e2',
  count: '#db3652',
}
export type Tone = keyof typeof tones

/** The face of a button: the colours between which it runs, and its words where they aren't white. */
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
  /** what it has started is under way */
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
  /** at the foot of the consumption records */
  choose: flat('#4a90e2'),
  incomplete: flat('#cacaca'),
  delegate: flat(orange),
  delete: flat('#e30000'),
  nothingMarked: flat('#c1c1c1'),
  /** white, beside or beneath a main button */
  clear: flat(white, grey),
  remove: flat(white, red),
} satisfies Record<string, ButtonColours>
export type ButtonTone = keyof typeof buttonColours

/** A short fact in a frame; `edge` where the frame has another colour than the words. */
export interface TagLook {
  color?: string
  background?: string
  edge?: string
}

export const tags = {
  done: { color: green },
  department: { color: '#238eed', background: 'rgba(0, 139, 255, 0.1)' },
  /** who paid: on a consumption record, and in a claim */
  companyPaid: { color: '#005194', background: 'rgba(0, 139, 255, 0.1)' },
  selfPaid: { color: '#f06100', background: 'rgba(255, 178, 117, 0.1)' },
  companyLine: { color: '#0073b1', edge: '#0073b1', background: '#f2faff' },
  ownLine: { color: '#fc8a5a', edge: '#f29b76', background: '#fff9f6' },
} satisfies Record<string, TagLook>
export type TagTone = keyof typeof tags

/** The buttons of a card. */
export const cardButtons = {
  quiet: { color: grey, edge: '#acacac' },
  active: { color: blue, edge: blue },
}

/** The flag at the edge of an unread message. */
export const flags = { bulletin: '#4e95fa', fresh: '#f00' }

/** What lies behind words. */
export const backgrounds = {
  /** a consumption record: a copy, one for somebody else, and one whose amount isn't known */
  copied: '#e4fae4',
  delegated: '#FFFBDA',
  noted: '#f6ac00',
  /** a tab of the hotel search that isn't open */
  closedTab: '#f3f3f3',
  guest: '#d7f2fd',
  passenger: '#d9ecf7',
  /** somebody who keeps to the company's travel standard, and somebody over it */
  within: 'rgba(130, 211, 241, 0.2)',
  beyond: 'rgba(241, 130, 130, 0.2)',
  /** the head of the main pages, by edition */
  head: '#1c3355',
  headMv: '#0a76c6',
}

/** Rows of tabs at the foot: the words of the main page's, the grounds of the role shell's. */
export const footTabs = { mainOpen: '#004f94', main: '#00a9ff', roleOpen: '#2f8dc3', role: '#409fd6' }

/** The two ways of a journey. */
export const directionColours = {
  there: { color: '#82d3f1', background: tint },
  back: { color: '#f19ec2', background: '#fcecf3' },
}

/** Steps of an approval that are still to come. */
export const upcomingTones = { dark: '#dcdcdc', light: '#e0e0e0' } as const
export type UpcomingTone = keyof typeof upcomingTones
