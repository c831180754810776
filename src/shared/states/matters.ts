// What each state of a matter is, trips among them. Its applicant reads the name that the company's code table gives it,
// its approver this one.
import { ApplicationTab } from '../codes/approvals'
import { MatterState } from '../codes/trips'
import { tones } from '../tones'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** the tab of its applicant's matters; some stand under "all" only */
  tab?: ApplicationTab
  /** in the list of his trips, and at the head of a trip's page */
  look?: Look
}

const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones

/** A newer server may send others: who reads the table is ready to find nothing. */
export const matterStates: Record<MatterState, State> = {
  [MatterState.draft]: { name: '暂存', color: blue, tab: underWay },
  [MatterState.open]: { name: '审核中', color: blue, tab: underWay, look: looks.approval },
  [MatterState.cancelled]: { name: '已取消', color: red },
  [MatterState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, look: looks.refusal },
  [MatterState.passed]: { name: '已通过', color: green, tab: done, look: looks.settled },
  [MatterState.voided]: { name: '已作废', color: red, look: looks.refusal },
}
