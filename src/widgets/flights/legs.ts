// Which way of a journey a flight is for, as the parameter `type` of the flight pages tells.

const single = { label: '', colour: '', flight: 'flightseats', cabin: 'seatitem' } as const

const legs = {
  '0': { ...single, label: '去程', colour: '#82d3f1' },
  '1': { label: '返程', colour: '#f19ec2', flight: 'backflight', cabin: 'backseatitem' },
} as const

/** The label of its pages, and where the chosen flight and cabin are kept. */
export const legOf = (type: string) => (type === '0' || type === '1' ? legs[type] : single)
