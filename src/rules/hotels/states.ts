// What each state of a hotel order is. The names and colours that its guest reads stand in the shared `getHotelStatus`.
import { HotelOrderState } from '../../shared/codes/hotels'
import { OrderTab } from '../../shared/codes/orders'
import { tones } from '../../shared/tones'
import { signs, type OrderState } from '../orders'

interface HotelState extends OrderState {
  sign: (typeof signs)[keyof typeof signs]
  /** where the page of its approver shows it in another way: all stays that were confirmed are green */
  approver?: { sign?: string; color?: string }
  /** it can be cancelled, and stands in the way of a second order for the same hotel */
  isOpen?: boolean
}

const { underWay, confirmed, ended } = OrderTab
const waits = 'assets:d_icon_sp.png'
const green = tones.done

/** A newer server may send others: who reads its answers is ready to find nothing. */
export const hotelStates: Record<HotelOrderState, HotelState> = {
  [HotelOrderState.open]: { tab: underWay, sign: signs.waiting, approver: { sign: waits }, isOpen: true },
  [HotelOrderState.rejected]: { tab: ended, sign: signs.failed },
  [HotelOrderState.accepted]: {
    tab: underWay,
    sign: signs.underWay,
    approver: { sign: waits },
    isOpen: true,
  },
  [HotelOrderState.failed]: { tab: ended, sign: signs.failed },
  [HotelOrderState.confirmed]: {
    tab: confirmed,
    sign: signs.confirmed,
    approver: { sign: 'assets:d_icon_cp.png', color: green },
    isOpen: true,
  },
  [HotelOrderState.arrived]: { tab: confirmed, sign: signs.arrived, approver: { color: green } },
  [HotelOrderState.left]: { tab: ended, sign: signs.left, approver: { color: green } },
  [HotelOrderState.cancelled]: { tab: ended, sign: signs.failed },
  [HotelOrderState.notArrived]: { tab: ended, sign: signs.notArrived },
  [HotelOrderState.notPaid]: { tab: ended, sign: signs.failed },
}
