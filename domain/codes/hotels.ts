import type { CodeOf } from './code'

export const HotelOrderState = {
  /** waits for an approver */
  open: '1',
  rejected: '2',
  /** The supplier is processing the order. */
  accepted: '3',
  failed: '4',
  confirmed: '5',
  arrived: '6',
  left: '7',
  cancelled: '8',
  notArrived: '9',
  notPaid: '10',
} as const
export type HotelOrderState = CodeOf<typeof HotelOrderState>

/** The reason for cancelling a hotel order: always `unspecified`, because the user isn't asked for a reason. */
export const CancelReason = { unspecified: '5' } as const
export type CancelReason = CodeOf<typeof CancelReason>

/** How a stay is paid: by the guest at the hotel, or by the company in advance. */
export const StayPayment = { atHotel: 'SelfPay', prepaid: 'Prepay' } as const
export type StayPayment = CodeOf<typeof StayPayment>

/** The `radius` in a hotel search without a maximum distance: hotels farther away are found too. */
export const defaultRadius = 20_000

/** The kinds of city areas in the hotel search: districts (行政区) and business zones (商圈). */
export const AreaType = { district: '1', zone: '2' } as const
export type AreaType = CodeOf<typeof AreaType>

export const HotelSort = { cheapest: 'RateAsc', dearest: 'RateDesc', nearest: 'DistanceAsc' } as const
export type HotelSort = CodeOf<typeof HotelSort>
/** The sorting that the user chooses on the sheet `hotel-sort-select`. Requests contain a `HotelSort` instead. */
export const SortChoice = { cheapest: 0, dearest: 1, nearest: 3 } as const
export type SortChoice = CodeOf<typeof SortChoice>

/** The subject of a hotel's picture. The supplier may send other codes. */
export const PictureType = { restaurant: 1, outside: 5, lobby: 6, room: 8 } as const
export type PictureType = CodeOf<typeof PictureType>

export const PictureSize = { cover: 1, small: 3, full: 7 } as const
export type PictureSize = CodeOf<typeof PictureSize>

/** The internet connection of a room. */
export const Network = { none: '0', freeCable: '1', paidCable: '2', freeWifi: '3', paidWifi: '4' } as const
export type Network = CodeOf<typeof Network>
