// The outbound and the return flight of a round trip. The flight pages distinguish them by their parameter `type`.
import { Leg } from '@/between-pages/codes'
import { directionColours } from '@/shared/tones'

const single = {
  /** 去程 or 返程; "" for a one-way flight, and for the change of a ticket */
  label: '',
  colour: '',
  /** the storage key of the chosen flight */
  flight: 'flightseats',
  /** the storage key of the chosen cabin */
  cabin: 'seatitem',
} as const

const legs = {
  [Leg.there]: { ...single, label: '去程', colour: directionColours.there.color },
  [Leg.back]: {
    label: '返程',
    colour: directionColours.back.color,
    flight: 'backflight',
    cabin: 'backseatitem',
  },
} as const

/** Returns the label with its colour, and the storage keys, for an outbound or a return flight. */
export const legOf = (leg: Leg | '') => (leg === Leg.there || leg === Leg.back ? legs[leg] : single)
