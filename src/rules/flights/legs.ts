// Which way of a journey a flight is for, as the parameter `type` of the flight pages tells.
import { ways } from '../../shared/tones'

const single = { label: '', colour: '', flight: 'flightseats', cabin: 'seatitem' } as const

const legs = {
  '0': { ...single, label: '去程', colour: ways.there.color },
  '1': { label: '返程', colour: ways.back.color, flight: 'backflight', cabin: 'backseatitem' },
} as const

/** The label of its pages, and where the chosen flight and cabin are kept. */
export const legOf = (type: string) => (type === '0' || type === '1' ? legs[type] : single)
