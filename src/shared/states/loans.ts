// What each state of a loan is. Its applicant reads the name that the company's code table gives it, its approver this
// one.
import { ApplicationTab } from '../codes/approvals'
import { LoanState } from '../codes/loans'
import { tones } from '../tones'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** the tab of its applicant's list */
  tab: ApplicationTab
  /** in its applicant's list, where the company's code table names it */
  row: Look
  /** at the head of its own page, where that differs */
  head?: Partial<Look>
  /** beneath something else, where that differs; claims that offset a loan stand there too */
  beside?: Partial<Look & Status>
}

const { approval, payment, repayment, refusal, settled } = looks
const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones
const marked = { color: blue }

/** A newer server may send others: who reads the table is ready to find nothing. */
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
  [LoanState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, row: refusal },
  [LoanState.refused]: { name: '已拒绝', color: red, tab: sentBack, row: refusal },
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
  [LoanState.voided]: { name: '已作废', color: red, tab: sentBack, row: refusal },
}

/** How an open loan, or a claim that offsets one, looks beneath something else, as the cards take it. */
export function besidesLook(state: string) {
  const found: Partial<Record<string, State>> = loanStates
  const { name, row, beside } = found[state] ?? {}
  const look: Partial<Look & Status> = { name, ...row, ...beside }
  return { statusimg: look.icon, statuscolor: look.color, statustxt: look.name }
}
