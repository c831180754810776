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
 * - `label`: 去程 or 返程, with its `colour`. Both are `""` for a one-way flight and for the change of a ticket.
 * - `flight` and `cabin`: the storage keys of the chosen flight and cabin. Only return flights have keys of their own.
 */
export const legOf = (leg: Leg | '') => (leg === Leg.there || leg === Leg.back ? legs[leg] : single)
