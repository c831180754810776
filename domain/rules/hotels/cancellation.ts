import type { HotelOrderState } from '../../codes/hotels'
import { hotelStates } from '../../states/hotels'

/** Returns whether the booker can cancel a hotel order in this state. False for an unknown state. */
export const canCancelHotel = (state: HotelOrderState): boolean => !!hotelStates[state]?.isOpen
