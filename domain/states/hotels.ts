import { HotelOrderState } from '../codes/hotels'
import { OrderTab } from '../codes/orders'
import { statusIcons, type OrderState, type StatusIcons } from './orders'
import type { StateTone } from './status'

interface HotelState extends OrderState {
  sign: StatusIcons
  /** the icon and colour at the top of the approver's page, if they differ from the booker's page */
  approver?: { sign?: string; tone?: StateTone }
  /** true if the booker can still cancel the order */
  isOpen?: boolean
}

const { underWay, confirmed, ended } = OrderTab
const waitingIcon = 'assets:d_icon_sp.png'

/** Read states with `?.`: a newer server may send unknown ones. */
export const hotelStates: Record<HotelOrderState, HotelState> = {
  [HotelOrderState.open]: {
    name: '待审批',
    tone: 'active',
    tab: underWay,
    sign: statusIcons.waiting,
    approver: { sign: waitingIcon },
    isOpen: true,
  },
  [HotelOrderState.rejected]: { name: '已驳回', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [HotelOrderState.accepted]: {
    name: '处理中…',
    tone: 'active',
    tab: underWay,
    sign: statusIcons.underWay,
    approver: { sign: waitingIcon },
    isOpen: true,
  },
  [HotelOrderState.failed]: { name: '订单失败', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [HotelOrderState.confirmed]: {
    name: '待入住',
    tone: 'stay',
    tab: confirmed,
    sign: statusIcons.confirmed,
    approver: { sign: 'assets:d_icon_cp.png', tone: 'done' },
    isOpen: true,
  },
  [HotelOrderState.arrived]: {
    name: '已入住',
    tone: 'stay',
    tab: confirmed,
    sign: statusIcons.arrived,
    approver: { tone: 'done' },
  },
  [HotelOrderState.left]: {
    name: '已离店',
    tone: 'over',
    tab: ended,
    sign: statusIcons.left,
    approver: { tone: 'done' },
  },
  [HotelOrderState.cancelled]: { name: '订单取消', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [HotelOrderState.notArrived]: { name: '未到店', tone: 'danger', tab: ended, sign: statusIcons.notArrived },
  [HotelOrderState.notPaid]: { name: '支付失败', tone: 'danger', tab: ended, sign: statusIcons.failed },
}
