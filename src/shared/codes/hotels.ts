// Hotels and their orders.
import type { CodeOf } from './code'

export const HotelOrderState = {
  /** waits for an approver */
  open: '1',
  rejected: '2',
  /** the supplier has it */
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

/** The reason for which an order is given up; from a list it stays untold. */
export const CancelReason = { untold: '5' } as const
export type CancelReason = CodeOf<typeof CancelReason>

/** How a stay is paid: at the hotel, or by the company beforehand. */
export const StayPayment = { atHotel: 'SelfPay', ahead: 'Prepay' } as const
export type StayPayment = CodeOf<typeof StayPayment>

/** The parts of a city by which hotels are looked for. */
export const AreaType = { district: '1', zone: '2' } as const
export type AreaType = CodeOf<typeof AreaType>

/** How a list of hotels can be sorted. */
export const HotelSort = { cheapest: 'RateAsc', dearest: 'RateDesc', nearest: 'DistanceAsc' } as const
export type HotelSort = CodeOf<typeof HotelSort>
/** The same as the sheet reports it. */
export const SortChoice = { cheapest: 0, dearest: 1, nearest: 3 } as const
export type SortChoice = CodeOf<typeof SortChoice>

/** What a picture shows. A hotel may have others. */
export const PictureType = { restaurant: 1, outside: 5, lobby: 6, room: 8 } as const
export type PictureType = CodeOf<typeof PictureType>

export const PictureSize = { cover: 1, small: 3, full: 7 } as const
export type PictureSize = CodeOf<typeof PictureSize>

/** How a room is connected. */
export const Network = { none: '0', freeCable: '1', paidCable: '2', freeWifi: '3', paidWifi: '4' } as const
export type Network = CodeOf<typeof Network>
