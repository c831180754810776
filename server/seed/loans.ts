// The sample loans and their repayments. `no: 107` stands for the loan L20240107.
import { LoanState, LoanUse, RepayWay } from '#domain/codes/loans'
import { addRepayment, payOut } from '../loans'
import type { LoanRow } from '../tables'
import type { World } from '../world'
import { finance, seedApproval, type SeedApproval } from './applications'

const { travel, pettyCash, purchase } = LoanUse
const { draft, open, passedOn, toPay, sentBack, rejected, paying, toRepay, writtenOff, voided } = LoanState

interface Seed extends SeedApproval<LoanState> {
  no: number
  by?: string
  type: LoanUse
  total: number
  purpose: string
  /** the last day for the repayment, counted from the server's start; by default 30 days after the application */
  due?: number
  /** the trip that a travel loan pays for; `go` and `back` are days, counted from the server's start */
  trip?: [from: string, to: string, go: number, back: number]
  companions?: string[]
  /** the `no` of the rejected sample loan that this one resubmits */
  resubmits?: number
}

const remarks: Record<LoanUse, string> = {
  [travel]: '用于差旅期间的住宿和市内交通',
  [pettyCash]: '按月核销，余款退回财务',
  [purchase]: '采购完成后凭发票报销',
}

const numberOf = (no: number) => `L${20_240_000 + no}`
const indexes = (count: number) => Array.from({ length: count }, (_, index) => index)

const own: Seed[] = [
  { no: 114, type: pettyCash, total: 1000, days: 3, state: draft, purpose: '部门活动备用金' },
  { no: 113, type: pettyCash, total: 500, days: 11, state: voided, purpose: '展会物料备用金' },
  { no: 112, type: pettyCash, total: 600, days: 120, state: writtenOff, purpose: '临时备用金', due: -90 },
  { no: 110, type: purchase, total: 3000, days: 90, state: toRepay, purpose: '采购测试设备', due: -30 },
  { no: 111, type: purchase, total: 1200, days: 70, state: toRepay, purpose: '采购办公用品', due: -40 },
  { no: 109, type: pettyCash, total: 800, days: 50, state: toRepay, purpose: '客户接待备用金', due: -3 },
  { no: 107, type: purchase, total: 5000, days: 40, state: toRepay, purpose: '采购演示样机', due: 20 },
  {
    no: 108,
    type: travel,
    total: 2000,
    days: 25,
    state: toRepay,
    purpose: '上海客户拜访',
    due: 5,
    trip: ['北京', '上海', -12, -9],
  },
  {
    no: 105,
    type: pettyCash,
    total: 700,
    days: 15,
    state: rejected,
    purpose: '培训材料备用金',
    opinion: '请先归还到期借款',
  },
  { no: 106, type: pettyCash, total: 900, days: 9, state: paying, purpose: '市场活动备用金' },
  {
    no: 104,
    type: travel,
    total: 2600,
    days: 8,
    state: sentBack,
    purpose: '广州项目调研',
    trip: ['北京', '广州', 10, 13],
    companions: ['u-1006'],
    opinion: '请补充出差说明后重新提交',
  },
  { no: 103, type: purchase, total: 4200, days: 6, state: toPay, purpose: '采购会议设备' },
  {
    no: 116,
    type: pettyCash,
    total: 1600,
    days: 5,
    state: sentBack,
    purpose: '新品发布备用金',
    opinion: '请说明用途明细',
  },
  {
    no: 102,
    type: pettyCash,
    total: 1500,
    days: 4,
    state: passedOn,
    purpose: '产品调研备用金',
    furtherApprovers: [finance],
  },
  {
    no: 115,
    type: pettyCash,
    total: 1600,
    days: 2,
    state: open,
    purpose: '新品发布备用金（物料与场地）',
    resubmits: 116,
  },
  {
    no: 101,
    type: travel,
    total: 3000,
    days: 1,
    state: open,
    purpose: '上海客户现场调研',
    trip: ['北京', '上海', 7, 10],
    companions: ['u-1006', 'u-1007'],
  },
]

const others: Seed[] = [
  { no: 201, by: 'u-1006', type: pettyCash, total: 1200, days: 1, state: open, purpose: '用户访谈备用金' },
  { no: 211, by: 'u-1007', type: pettyCash, total: 800, days: 6, state: toPay, purpose: '原型制作备用金' },
  ...[1, 6, 14, 22, 31, 40].map((days, index) => ({
    no: 221 + index,
    by: `u-${1015 + index}`,
    type: pettyCash,
    total: 600 + index * 350,
    days,
    state: open,
    purpose: '项目备用金',
  })),
  // u-1010 has so many loans that they fill more than one page of a list.
  ...indexes(12).map((index) => ({
    no: 301 + index,
    by: 'u-1010',
    type: pettyCash,
    total: 300,
    days: 28 - index,
    state: toRepay,
    purpose: `测试设备押金${index + 1}`,
    due: 2 + index,
  })),
]

/** Adds the sample loans, with their approvals and repayments. Call it after `seedPeople`. */
export function seedLoans(world: World): void {
  const { tables, clock, org } = world
  /** the repayment numbers by the loan's `no`: 107 → P20240101. For all other loans the number is generated. */
  const repayNos = new Map(
    [...[107, 108, 109].entries()].map(([index, no]) => [no, `P${20_240_101 + index}`]),
  )
  for (const index of indexes(12)) repayNos.set(301 + index, `P${20_240_201 + index}`)

  for (const seed of [...own, ...others]) {
    const loanNo = numberOf(seed.no)
    const applyBy = seed.by ?? 'u-1001'
    const [startCity, destCity, go, back] = seed.trip ?? ['', '', 0, 0]
    const loan: LoanRow = {
      loanNo,
      applyBy,
      applyTime: clock.at(-seed.days),
      loanType: seed.type,
      purpose: seed.purpose,
      applyDesc: remarks[seed.type],
      loanTotal: seed.total,
      planRepayDate: clock.day(seed.due ?? 30 - seed.days),
      loanStatus: open,
      goTime: seed.trip ? clock.day(go) : '',
      returnTime: seed.trip ? clock.day(back) : '',
      startCity,
      destCity,
      retinues: (seed.companions ?? []).map((userId) => {
        const { userName, orgMsg } = org.staff(userId)!
        return { userId, userName, orgMsg, relatedNo: loanNo }
      }),
      acntUnitId: 'a-1',
      acntDeptId: org.staff(applyBy)!.dept!.deptId,
      lastApply: seed.resubmits ? numberOf(seed.resubmits) : undefined,
    }
    tables.loans.push(loan)
    seedApproval(world, loanNo, applyBy, seed)
    if (seed.state === toRepay) payOut(world, loan, repayNos.get(seed.no))
    else loan.loanStatus = seed.state
  }

  const cash = (repayNo: number, loan: number, repayAmount: number, days: number) =>
    addRepayment(world, {
      repayNo: `P${20_240_000 + repayNo}`,
      loanNo: numberOf(loan),
      repayType: RepayWay.cash,
      repayAmount,
      repayDate: clock.day(-days),
    })
  cash(104, 107, 1000, 20)
  for (const index of indexes(6)) cash(106 + index, 110, 500, 80 - index * 10)
}
