import { tones } from '../../src/shared/tones'
import { PolicyState } from '../codes/insurance'
import { OrderTab } from '../codes/orders'
import { statusIcons, type OrderState } from './orders'

interface View extends OrderState {
  /** the icon in the list of policies */
  sign: string
}

const { underWay, confirmed, ended } = OrderTab
const { active: blue, danger: red, stay, over: slate, faint: pale } = tones
const waiting = { name: '处理中', color: blue, tab: underWay, sign: statusIcons.waiting.card }

/** Read states with `?.`: a newer server may send unknown ones. */
export const policyStates: Record<PolicyState, View> = {
  [PolicyState.underWay]: waiting,
  [PolicyState.underWayB]: waiting,
  [PolicyState.underWayC]: waiting,
  [PolicyState.failed]: { name: '投保失败', color: red, tab: ended, sign: statusIcons.failed.card },
  [PolicyState.inForce]: { name: '投保成功', color: stay, tab: confirmed, sign: statusIcons.confirmed.card },
  [PolicyState.ended]: { name: '已过保期', color: pale, tab: ended, sign: statusIcons.ended.card },
  [PolicyState.refunded]: { name: '已退保', color: slate, tab: ended, sign: 'assets:status_ytb.png' },
  [PolicyState.cancelled]: { name: '已取消', color: red, tab: ended, sign: statusIcons.failed.card },
  [PolicyState.refunding]: {
    name: '退保中…',
    color: slate,
    tab: underWay,
    sign: 'assets:status_sp_h.png',
  },
}
