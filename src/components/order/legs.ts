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
 * Returns what differs between the pages for an outbound and for a return flight: the `label` in the title, 去程 or
 * 返程, with its `colour`, and the storage keys of the chosen `flight` and `cabin`. For a one-way flight and for the
 * change of a ticket, `label` and `colour` are `""`, and the keys are those of an outbound flight.
 */
export const legOf = (leg: Leg | '') => (leg === Leg.there || leg === Leg.back ? legs[leg] : single)
