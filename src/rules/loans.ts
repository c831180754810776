// What each state of a loan is. The name and colour that its approver reads stand in the shared `getLoanStatus`.
import { ApplicationTab } from '../shared/codes/approvals'
import { LoanState } from '../shared/codes/loans'
import { tones } from '../shared/tones'
import { looks, type Look } from './applications'

interface State {
  /** the tab of its applicant's list */
  tab: ApplicationTab
  /** in its applicant's list, where the company's code table names it */
  row: Look
  /** at the head of its own page, where that differs */
  head?: Partial<Look>
  /** beneath something else, where its name is fixed; claims that offset a loan stand there too */
  beside: Look & { name: string }
}

const { approval, payment, repayment, refusal, settled } = looks
const { underWay, done, sentBack } = ApplicationTab
const blue = { color: tones.active }

/** A newer server may send others: who reads the table is ready to find nothing. */
export const loanStates: Record<LoanState, State> = {
  [LoanState.draft]: { tab: underWay, row: approval, beside: { ...approval, name: '暂存' } },
  [LoanState.open]: { tab: underWay, row: approval, beside: { ...approval, name: '审批中' } },
  [LoanState.passedOn]: { tab: underWay, row: approval, beside: { ...approval, name: '待审核' } },
  [LoanState.toPay]: { tab: underWay, row: payment, beside: { ...payment, name: '待支付' } },
  [LoanState.sentBack]: { tab: sentBack, row: refusal, beside: { ...refusal, name: '已拒绝' } },
  [LoanState.refused]: { tab: sentBack, row: refusal, beside: { ...refusal, name: '已拒绝' } },
  [LoanState.paying]: { tab: underWay, row: approval, beside: { ...payment, name: '支付中' } },
  [LoanState.toRepay]: {
    tab: underWay,
    row: repayment,
    head: blue,
    beside: { ...payment, name: '待还款' },
  },
  [LoanState.settled]: {
    tab: done,
    row: settled,
    head: blue,
    beside: { ...settled, name: '已结清' },
  },
  [LoanState.writtenOff]: {
    tab: done,
    row: blue,
    head: {},
    beside: { ...settled, name: '坏账' },
  },
  [LoanState.voided]: { tab: sentBack, row: refusal, beside: { ...refusal, name: '已作废' } },
}

/** How an open loan, or a claim that offsets one, looks beneath something else, as the cards take it. */
export function besidesLook(state: string) {
  const found: Partial<Record<string, State>> = loanStates
  const { icon, color, name }: Partial<State['beside']> = found[state]?.beside ?? {}
  return { statusimg: icon, statuscolor: color, statustxt: name }
}
