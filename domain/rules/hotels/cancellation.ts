import type { HotelOrderState } from '../../codes/hotels'
import { hotelStates } from '../../states/hotels'

/** Returns whether the booker can cancel a hotel order. */
export const canCancelHotel = (order: { status: HotelOrderState }): boolean =>
  !!hotelStates[order.status].isOpen
