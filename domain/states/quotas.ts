// The states of an application to change a quota (额度申请).
import { QuotaState } from '../codes/quotas'
import { statusIcons } from './orders'
import type { Status } from './status'

interface State extends Status {
  /** the icon beside the state's name, on the application's page */
  sign: string
}

/** Read states with `?.`: a newer server may send unknown ones. */
export const quotaStates: Record<QuotaState, State> = {
  [QuotaState.open]: { name: '待审批', tone: 'active', sign: statusIcons.waiting.card },
  [QuotaState.passed]: { name: '已通过', tone: 'done', sign: statusIcons.confirmed.card },
  [QuotaState.rejected]: { name: '已驳回', tone: 'danger', sign: statusIcons.failed.card },
}
