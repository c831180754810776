// The states of a loan. Approvers see the names below, applicants see the names in the company's code table.
import { ApplicationTab } from '../codes/approvals'
import { LoanState } from '../codes/loans'
import { looks, type Look } from './looks'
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
const noIcon: Look = { tone: 'active' }

/** Read states with `?.`: a newer server may send unknown ones. */
export const loanStates: Record<LoanState, State> = {
  [LoanState.draft]: { name: '暂存', tone: 'active', tab: underWay, row: approval },
  [LoanState.open]: {
    name: '审核中',
    tone: 'active',
    tab: underWay,
    row: approval,
    card: { name: '审批中' },
  },
  [LoanState.passedOn]: {
    name: '审核中',
    tone: 'active',
    tab: underWay,
    row: approval,
    card: { name: '待审核' },
  },
  [LoanState.toPay]: { name: '待支付', tone: 'active', tab: underWay, row: payment },
  [LoanState.sentBack]: { name: '已拒绝', tone: 'danger', tab: sentBack, row: rejected },
  [LoanState.rejected]: { name: '已拒绝', tone: 'danger', tab: sentBack, row: rejected },
  [LoanState.paying]: { name: '支付中', tone: 'active', tab: underWay, row: approval, card: payment },
  [LoanState.toRepay]: {
    name: '待还款',
    tone: 'active',
    tab: underWay,
    row: repayment,
    head: noIcon,
    card: payment,
  },
  [LoanState.settled]: {
    name: '已结清',
    tone: 'done',
    tab: done,
    row: settled,
    head: noIcon,
  },
  [LoanState.writtenOff]: { name: '坏账', tone: 'danger', tab: done, row: noIcon, head: {}, card: settled },
  [LoanState.voided]: { name: '已作废', tone: 'danger', tab: sentBack, row: rejected },
}
