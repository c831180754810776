import { tones } from '../../src/shared/tones'
import { HotelOrderState } from '../codes/hotels'
import { OrderTab } from '../codes/orders'
import { statusIcons, type OrderState, type StatusIcons } from './orders'

interface HotelState extends OrderState {
  sign: StatusIcons
  /** the icon and colour at the top of the approver's page, if they differ from the booker's page */
  approver?: { sign?: string; color?: string }
  /** true if the booker can still cancel the order */
  isOpen?: boolean
}

const { underWay, confirmed, ended } = OrderTab
const waitingIcon = 'assets:d_icon_sp.png'
const { active: blue, danger: red, done: green, stay, over: slate } = tones

/** Read states with `?.`: a newer server may send unknown ones. */
export const hotelStates: Record<HotelOrderState, HotelState> = {
  [HotelOrderState.open]: {
    name: '待审批',
    color: blue,
    tab: underWay,
    sign: statusIcons.waiting,
    approver: { sign: waitingIcon },
    isOpen: true,
  },
  [HotelOrderState.rejected]: { name: '已驳回', color: red, tab: ended, sign: statusIcons.failed },
  [HotelOrderState.accepted]: {
    name: '处理中…',
    color: blue,
    tab: underWay,
    sign: statusIcons.underWay,
    approver: { sign: waitingIcon },
    isOpen: true,
  },
  [HotelOrderState.failed]: { name: '订单失败', color: red, tab: ended, sign: statusIcons.failed },
  [HotelOrderState.confirmed]: {
    name: '待入住',
    color: stay,
    tab: confirmed,
    sign: statusIcons.confirmed,
    approver: { sign: 'assets:d_icon_cp.png', color: green },
    isOpen: true,
  },
  [HotelOrderState.arrived]: {
    name: '已入住',
    color: stay,
    tab: confirmed,
    sign: statusIcons.arrived,
    approver: { color: green },
  },
  [HotelOrderState.left]: {
    name: '已离店',
    color: slate,
    tab: ended,
    sign: statusIcons.left,
    approver: { color: green },
  },
  [HotelOrderState.cancelled]: { name: '订单取消', color: red, tab: ended, sign: statusIcons.failed },
  [HotelOrderState.notArrived]: { name: '未到店', color: red, tab: ended, sign: statusIcons.notArrived },
  [HotelOrderState.notPaid]: { name: '支付失败', color: red, tab: ended, sign: statusIcons.failed },
}
