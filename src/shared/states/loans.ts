// The states of a loan. Approvers see the names in this table, applicants those in the company's code table.
import { ApplicationTab } from '../codes/approvals'
import { LoanState } from '../codes/loans'
import { tones } from '../tones'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** The tab of the applicant's list, besides 全部, that shows loans in this state. */
  tab: ApplicationTab
  /** the state's icon and colour in the applicant's list */
  row: Look
  /**
   * The icon and colour at the top of the loan's page, if they differ from `row`. If `head` has no icon, the page shows
   * none, even if `row` has one.
   */
  head?: Partial<Look>
  /**
   * The icon, colour and name on the widget `list-loan-apply-item`, where they differ from `row` and `name`. The widget
   * shows unsettled loans, and claims that offset a loan.
   */
  beside?: Partial<Look & Status>
}

const { approval, payment, repayment, rejected, settled } = looks
const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones
const marked = { color: blue }

/** A newer server may send other states. For them, `loanStates[state]` is undefined. */
export const loanStates: Record<LoanState, State> = {
  [LoanState.draft]: { name: '暂存', color: blue, tab: underWay, row: approval },
  [LoanState.open]: {
    name: '审核中',
    color: blue,
    tab: underWay,
    row: approval,
    beside: { name: '审批中' },
  },
  [LoanState.passedOn]: {
    name: '审核中',
    color: blue,
    tab: underWay,
    row: approval,
    beside: { name: '待审核' },
  },
  [LoanState.toPay]: { name: '待支付', color: blue, tab: underWay, row: payment },
  [LoanState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, row: rejected },
  [LoanState.rejected]: { name: '已拒绝', color: red, tab: sentBack, row: rejected },
  [LoanState.paying]: { name: '支付中', color: blue, tab: underWay, row: approval, beside: payment },
  [LoanState.toRepay]: {
    name: '待还款',
    color: blue,
    tab: underWay,
    row: repayment,
    head: marked,
    beside: payment,
  },
  [LoanState.settled]: {
    name: '已结清',
    color: green,
    tab: done,
    row: settled,
    head: marked,
  },
  [LoanState.writtenOff]: { name: '坏账', color: red, tab: done, row: marked, head: {}, beside: settled },
  [LoanState.voided]: { name: '已作废', color: red, tab: sentBack, row: rejected },
}

/**
 * Returns the icon, colour and name for the state of a loan or a claim, as props of the widget `list-loan-apply-item`:
 * `statusimg`, `statuscolor` and `statustxt`. All three are undefined for an unknown state. `statusimg` is also
 * undefined for settled and written-off loans.
 */
export function loanCardStatus(state: string) {
  const states: Partial<Record<string, State>> = loanStates
  const { name, row, beside } = states[state] ?? {}
  const look: Partial<Look & Status> = { name, ...row, ...beside }
  return { statusimg: look.icon, statuscolor: look.color, statustxt: look.name }
}
