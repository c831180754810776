// The colours of texts, buttons, tags and backgrounds, by their role. Widgets take the name of a role, as in
// `tone="danger"`. Stylesheets use the basic colours in `phone/colours.ts`.
import { colours } from '@/phone/colours'
import { verdictTone, type AnyVerdict } from '#domain/states/verdicts'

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
  /** the state of a confirmed hotel order, or of an insurance policy in force */
  stay: '#66bf3a',
  /** the state of a hotel order whose guests have left, or of a refunded insurance policy */
  over: slate,
  /** the state of a flight order after the user has applied for a change or a refund of tickets */
  changed: '#238eed',
  /** the title of the selected tab in the hotel search, and of the open category in some filters */
  open: '#238eed',
  /** a link to another document */
  reference: '#0066ff',
  save: '#007aff',
  /** the text 到店付, for a room that the guest pays at the hotel */
  payThere: '#fa4e6e',
  /** on iOS: accounting values that the form has filled in by itself */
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
  /** a button whose action is still running */
  waiting: flat('#888888'),
  danger: { top: '#ff5e5e', bottom: '#f02929' },
  agree: { top: '#35eab1', bottom: '#06d46c' },
  book: { top: '#ffcc00', bottom: '#ffa413' },
  signIn: { top: '#ffc533', bottom: '#ffa852' },
  signOut: flat(red),
  /** the submit button of short forms, and the button 同意 beside `refuse` */
  submit: flat('#409fd6'),
  refuse: flat('#f1716c'),
  save: flat('#a0d468'),
  /** the button that puts the selected consumption records into a claim */
  choose: flat('#4a90e2'),
  incomplete: flat('#cacaca'),
  delegate: flat(orange),
  delete: flat('#e30000'),
  nothingMarked: flat('#c1c1c1'),
  /** a white button beside or below the main button */
  clear: flat(white, grey),
  remove: flat(white, red),
} satisfies Record<string, ButtonColours>
export type ButtonTone = keyof typeof buttonColours

/** The colours of a tag, which is a short text in a frame. Without `edge`, the frame has the colour of the text. */
export interface TagLook {
  color?: string
  background?: string
  edge?: string
}

export const tags = {
  done: { color: green },
  department: { color: '#238eed', background: 'rgba(0, 139, 255, 0.1)' },
  /** in the list of consumption records: the tag 公司支付 */
  companyPaid: { color: '#005194', background: 'rgba(0, 139, 255, 0.1)' },
  /** in the list of consumption records: the tag 个人支付 */
  selfPaid: { color: '#f06100', background: 'rgba(255, 178, 117, 0.1)' },
  /** in a claim: the tags 公司 and 公司支付 */
  companyLine: { color: '#0073b1', edge: '#0073b1', background: '#f2faff' },
  /** in a claim: the tags 个人 and 个人支付 */
  ownLine: { color: '#fc8a5a', edge: '#f29b76', background: '#fff9f6' },
} satisfies Record<string, TagLook>
export type TagTone = keyof typeof tags

/** The colours of the buttons on a card: `color` for the text, `edge` for the frame. */
export const cardButtons = {
  quiet: { color: grey, edge: '#acacac' },
  active: { color: blue, edge: blue },
}

/**
 * The colours of the flag at the edge of an unread message: `bulletin` for announcements, `fresh` for other messages.
 */
export const flags = { bulletin: '#4e95fa', fresh: '#f00' }

/** The colours behind texts, rows, tabs and title bars. */
export const backgrounds = {
  /** the title bar of the form in which the user copies a consumption record */
  copied: '#e4fae4',
  /** a consumption record that a colleague has handed over to the user, who then claims it */
  delegated: '#FFFBDA',
  /** the border of a consumption record that the system has created without an amount */
  noted: '#f6ac00',
  /** in the hotel search: the background of an unselected tab */
  closedTab: '#f3f3f3',
  guest: '#d7f2fd',
  passenger: '#d9ecf7',
  /** behind the name of a person who is within the travel standard */
  within: 'rgba(130, 211, 241, 0.2)',
  /** behind the name of a person who exceeds the travel standard */
  beyond: 'rgba(241, 130, 130, 0.2)',
  /** the header of the main pages in the edition voyo */
  head: '#1c3355',
  /** the header of the main pages in the edition Morva */
  headMv: '#0a76c6',
}

/** Returns the background for a person, which shows whether the booking exceeds their travel standard. */
export const verdictBackground = (overProf: AnyVerdict): string => backgrounds[verdictTone(overProf)]

/** The colours of the tabs at the foot of the home page and of the older start page. */
export const footTabs = {
  /** the title of the selected tab on the home page */
  mainOpen: '#004f94',
  /** the title of an unselected tab on the home page */
  main: '#00a9ff',
  /** the background of the selected tab on the older start page, `src/app.vue` */
  roleOpen: '#2f8dc3',
  /** the background of an unselected tab on the older start page, `src/app.vue` */
  role: '#409fd6',
}

/** The colours of the outbound flight (`there`) and of the return flight (`back`). */
export const directionColours = {
  there: { color: '#82d3f1', background: tint },
  back: { color: '#f19ec2', background: '#fcecf3' },
}

/** The greys for approval steps that are still to come. A page selects one with the attribute `upcomingTone`. */
export const upcomingTones = { dark: '#dcdcdc', light: '#e0e0e0' } as const
export type UpcomingTone = keyof typeof upcomingTones
