// The states of an application to change a quota (额度申请).
import { tones } from '../../src/shared/tones'
import { QuotaState } from '../codes/quotas'
import { statusIcons } from './orders'
import type { Status } from './status'

interface State extends Status {
  /** the icon beside the state's name, on the application's page */
  sign: string
}

const { active: blue, danger: red, done: green } = tones

/** Read states with `?.`: a newer server may send unknown ones. */
export const quotaStates: Record<QuotaState, State> = {
  [QuotaState.open]: { name: '待审批', color: blue, sign: statusIcons.waiting.card },
  [QuotaState.passed]: { name: '已通过', color: green, sign: statusIcons.confirmed.card },
  [QuotaState.rejected]: { name: '已驳回', color: red, sign: statusIcons.failed.card },
}
