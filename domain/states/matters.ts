// The states of a matter, such as a trip application. Approvers see the names below, applicants see the names in the
// company's code table.
import { ApplicationTab } from '../codes/approvals'
import { MatterState } from '../codes/trips'
import { looks, type Look } from './looks'
import type { Status } from './status'

interface State extends Status {
  /** the tab for matters in this state; missing if only the tab 全部 lists them */
  tab?: ApplicationTab
  /** the state's icon and colour in the applicant's list of trips, and at the top of a trip's page */
  look?: Look
}

const { underWay, done, sentBack } = ApplicationTab

/** Read states with `?.`: a newer server may send unknown ones. */
export const matterStates: Record<MatterState, State> = {
  [MatterState.draft]: { name: '暂存', tone: 'active', tab: underWay },
  [MatterState.open]: { name: '审核中', tone: 'active', tab: underWay, look: looks.approval },
  [MatterState.cancelled]: { name: '已取消', tone: 'danger' },
  [MatterState.sentBack]: { name: '已拒绝', tone: 'danger', tab: sentBack, look: looks.rejected },
  [MatterState.passed]: { name: '已通过', tone: 'done', tab: done, look: looks.settled },
  [MatterState.voided]: { name: '已作废', tone: 'danger', look: looks.rejected },
}
