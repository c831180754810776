// What each state of a request for more quota is.
import { QuotaState } from '../codes/quotas'
import { tones } from '../tones'
import { statusIcons } from './orders'
import type { Status } from './status'

interface State extends Status {
  /** beside its name on its own page */
  sign: string
}

const { active: blue, danger: red, done: green } = tones

/** A newer server may send others: who reads its answers is ready to find nothing. */
export const quotaStates: Record<QuotaState, State> = {
  [QuotaState.open]: { name: '待审批', color: blue, sign: statusIcons.waiting.card },
  [QuotaState.passed]: { name: '已通过', color: green, sign: statusIcons.confirmed.card },
  [QuotaState.rejected]: { name: '已驳回', color: red, sign: statusIcons.failed.card },
}
