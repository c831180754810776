// Which way of a journey a flight is for, as its pages are told.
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

/** The label of its pages, and where the chosen flight and cabin are kept. */
export const legOf = (way: Leg | '') => (way === Leg.there || way === Leg.back ? legs[way] : single)
