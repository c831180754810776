// The states of a loan. Approvers see the names below, applicants see the names in the company's code table.
import { tones } from '../../src/shared/tones'
import { ApplicationTab } from '../codes/approvals'
import { LoanState } from '../codes/loans'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** the tab of the applicant's list that shows loans in this state */
  tab: ApplicationTab
  /** the state's icon and colour in the applicant's list */
  row: Look
  /** the icon and colour at the top of the loan's page, by default `row`; `{}` shows neither icon nor colour */
  head?: Partial<Look>
  /** a different icon, colour or name for cards that show the loan outside the applicant's list */
  card?: Partial<Look & Status>
}

const { approval, payment, repayment, rejected, settled } = looks
const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones
const plainBlue = { color: blue }

/** Read states with `?.`: a newer server may send unknown ones. */
export const loanStates: Record<LoanState, State> = {
  [LoanState.draft]: { name: '暂存', color: blue, tab: underWay, row: approval },
  [LoanState.open]: {
    name: '审核中',
    color: blue,
    tab: underWay,
    row: approval,
    card: { name: '审批中' },
  },
  [LoanState.passedOn]: {
    name: '审核中',
    color: blue,
    tab: underWay,
    row: approval,
    card: { name: '待审核' },
  },
  [LoanState.toPay]: { name: '待支付', color: blue, tab: underWay, row: payment },
  [LoanState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, row: rejected },
  [LoanState.rejected]: { name: '已拒绝', color: red, tab: sentBack, row: rejected },
  [LoanState.paying]: { name: '支付中', color: blue, tab: underWay, row: approval, card: payment },
  [LoanState.toRepay]: {
    name: '待还款',
    color: blue,
    tab: underWay,
    row: repayment,
    head: plainBlue,
    card: payment,
  },
  [LoanState.settled]: {
    name: '已结清',
    color: green,
    tab: done,
    row: settled,
    head: plainBlue,
  },
  [LoanState.writtenOff]: { name: '坏账', color: red, tab: done, row: plainBlue, head: {}, card: settled },
  [LoanState.voided]: { name: '已作废', color: red, tab: sentBack, row: rejected },
}

/**
 * Returns the icon, colour and name of a loan's state, as props for the widgets `list-loan-apply-item` and
 * `list-search`. `state` can also be a `ClaimState`, for a claim that offsets a loan.
 *
 * All props are undefined for an unknown state. The states `settled` and `writtenOff` have no icon.
 */
export function loanCardStatus(state: string) {
  const states: Partial<Record<string, State>> = loanStates
  const { name, row, card } = states[state] ?? {}
  const look: Partial<Look & Status> = { name, ...row, ...card }
  return { statusimg: look.icon, statuscolor: look.color, statustxt: look.name }
}
