import { PolicyState } from '../codes/insurance'
import { OrderTab } from '../codes/orders'
import { statusIcons, type OrderState } from './orders'

interface View extends OrderState {
  /** the icon in the list of policies */
  sign: string
}

const { underWay, confirmed, ended } = OrderTab
const waiting: View = { name: '处理中', tone: 'active', tab: underWay, sign: statusIcons.waiting.card }

/** Read states with `?.`: a newer server may send unknown ones. */
export const policyStates: Record<PolicyState, View> = {
  [PolicyState.underWay]: waiting,
  [PolicyState.underWayB]: waiting,
  [PolicyState.underWayC]: waiting,
  [PolicyState.failed]: { name: '投保失败', tone: 'danger', tab: ended, sign: statusIcons.failed.card },
  [PolicyState.inForce]: { name: '投保成功', tone: 'stay', tab: confirmed, sign: statusIcons.confirmed.card },
  [PolicyState.ended]: { name: '已过保期', tone: 'faint', tab: ended, sign: statusIcons.ended.card },
  [PolicyState.refunded]: { name: '已退保', tone: 'over', tab: ended, sign: 'assets:status_ytb.png' },
  [PolicyState.cancelled]: { name: '已取消', tone: 'danger', tab: ended, sign: statusIcons.failed.card },
  [PolicyState.refunding]: {
    name: '退保中…',
    tone: 'over',
    tab: underWay,
    sign: 'assets:status_sp_h.png',
  },
}
