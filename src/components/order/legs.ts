// The outbound and the return flight of a round trip. The flight pages distinguish them by their parameter `type`.
import { Leg } from '@/shared/codes/pages'
import { directionColours } from '@/shared/tones'

const single = { label: '', colour: '', flight: 'flightseats', cabin: 'seatitem' } as const

const legs = {
  [Leg.there]: { ...single, label: '去程', colour: directionColours.there.color },
  [Leg.back]: {
    label: '返程',
    colour: directionColours.back.color,
    flight: 'backflight',
    cabin: 'backseatitem',
  },
} as const

/**
 * Returns the texts and storage keys for an outbound or a return flight:
 * - `label` and `colour`: 去程 or 返程, and the colour of this label. Both are `""` for a one-way flight and for the
 *   change of a ticket.
 * - `flight` and `cabin`: the keys under which the chosen flight and its cabin are stored
 */
export const legOf = (leg: Leg | '') => (leg === Leg.there || leg === Leg.back ? legs[leg] : single)
