// The sample claims with their records. `no: 114` stands for the claim R20240114.
import { ClaimState, ClaimType } from '#domain/codes/claims'
import { CostKind } from '#domain/codes/lines'
import type { Step } from '../approvals/workflow'
import { toConsumeLine } from '../claims/consumption'
import { allowancesOf, shareOut } from '../claims/sums'
import type { ClaimRow } from '../tables'
import type { World } from '../world'
import { finance, generalManager, seedApproval, type SeedApproval } from './applications'
import { addRecord, type RecordSeed } from './records'

interface Seed extends SeedApproval {
  no: number
  by?: string
  state: ClaimState
  type: ClaimType
  records: RecordSeed[]
  loans?: string[]
  companions?: string[]
  /** the travel allowance that an approver has set */
  granted?: number
  /** the `no` of the rejected sample claim that this one resubmits */
  resubmits?: number
}

const administration: Step = { name: '费用归属部门审批', userId: 'u-1005', executor: 'COST' }
const chosenApprover: Step = { ...generalManager, executor: 'DESU' }

const remarks: Record<ClaimType, string> = {
  [ClaimType.travel]: '往返行程票据已按日期整理',
  [ClaimType.guests]: '客户来访，午餐招待',
  [ClaimType.localTravel]: '外出办事，当日往返',
  [ClaimType.daily]: '部门日常支出',
}

const office = (amount: number, days: number): RecordSeed => ({ item: CostKind.office, amount, days })

const claims: Seed[] = [
  {
    no: 114,
    days: 4,
    state: ClaimState.draft,
    type: ClaimType.daily,
    records: [{ item: CostKind.other, amount: 50, days: 6 }],
  },
  {
    no: 111,
    days: 60,
    state: ClaimState.settled,
    type: ClaimType.guests,
    records: [{ item: CostKind.meal, amount: 420, days: 62, remarks: '招待来访客户' }],
  },
  {
    no: 110,
    days: 45,
    state: ClaimState.settled,
    type: ClaimType.daily,
    records: [{ ...office(1200, 47), invoiceId: 'I20240113' }],
    loans: ['L20240111'],
  },
  {
    no: 109,
    days: 30,
    state: ClaimState.settled,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 550, days: 34, direction: 'there', files: ['I20240109'] },
      { item: CostKind.flight, amount: 550, days: 31, direction: 'back' },
      { item: CostKind.stay, amount: 2100, days: 34, company: true, invoiceId: 'I20240104' },
    ],
    loans: ['L20240107'],
    companions: ['u-1006', 'u-1007'],
    furtherApprovers: [administration, chosenApprover, finance],
  },
  {
    no: 106,
    days: 18,
    state: ClaimState.rejected,
    type: ClaimType.localTravel,
    records: [
      { item: CostKind.localTravel, amount: 32, days: 40 },
      { item: CostKind.localTravel, amount: 45.5, days: 39 },
    ],
    opinion: '请补充乘车凭证',
  },
  {
    no: 112,
    days: 14,
    state: ClaimState.voided,
    type: ClaimType.daily,
    records: [{ item: CostKind.courier, amount: 18, days: 15 }],
  },
  {
    no: 107,
    days: 12,
    state: ClaimState.paying,
    type: ClaimType.daily,
    records: [{ item: CostKind.phone, amount: 99, days: 13 }],
  },
  {
    no: 105,
    days: 10,
    state: ClaimState.sentBack,
    type: ClaimType.travel,
    records: [
      { item: CostKind.train, amount: 553, days: 38, direction: 'there' },
      { item: CostKind.train, amount: 553, days: 36, direction: 'back' },
      { item: CostKind.stay, amount: 760, days: 38 },
    ],
    companions: ['u-1006'],
    opinion: '住宿发票抬头有误，请更换后重新填报',
  },
  { no: 104, days: 7, state: ClaimState.toPay, type: ClaimType.daily, records: [office(230.5, 8)] },
  {
    no: 113,
    days: 6,
    state: ClaimState.sentBack,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 880, days: 20, direction: 'there' },
      { item: CostKind.flight, amount: 910, days: 17, direction: 'back' },
    ],
    opinion: '请说明行程变更原因',
  },
  {
    no: 103,
    days: 5,
    state: ClaimState.passedOn,
    type: ClaimType.travel,
    records: [{ item: CostKind.train, amount: 553, days: 15, direction: 'there' }],
    granted: 200,
    furtherApprovers: [finance],
  },
  {
    no: 102,
    days: 2,
    state: ClaimState.open,
    type: ClaimType.guests,
    records: [{ item: CostKind.meal, amount: 680, days: 4, remarks: '招待来访客户' }],
  },
  {
    no: 101,
    days: 1,
    state: ClaimState.open,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 960, days: 12, direction: 'there' },
      { item: CostKind.flight, amount: 1020, days: 9, direction: 'back' },
      { item: CostKind.stay, amount: 1280, days: 12, company: true },
      { item: CostKind.meal, amount: 86, days: 10 },
    ],
    loans: ['L20240108'],
  },
  { no: 108, days: 1, state: ClaimState.open, type: ClaimType.travel, records: [], resubmits: 113 },
  {
    no: 211,
    by: 'u-1006',
    days: 9,
    state: ClaimState.toPay,
    type: ClaimType.daily,
    records: [office(168, 10)],
  },
  {
    no: 201,
    by: 'u-1007',
    days: 1,
    state: ClaimState.open,
    type: ClaimType.travel,
    records: [
      { item: CostKind.train, amount: 553, days: 6, direction: 'there' },
      { item: CostKind.train, amount: 553, days: 4, direction: 'back' },
    ],
  },
  ...[1, 5, 13, 21, 30, 40].map((days, index) => ({
    no: 221 + index,
    by: `u-${1015 + index}`,
    days,
    state: ClaimState.open,
    type: ClaimType.daily,
    records: [office(120 + index * 45, days + 1)],
  })),
]

/**
 * Adds the sample claims, with their consumption records and approvals. Call it after `seedLoans` and `seedReceipts`,
 * because some claims offset these loans and contain these receipts.
 */
export function seedClaims(world: World): void {
  const { tables, clock, org } = world
  const numberOf = (no: number) => `R${20_240_000 + no}`

  for (const seed of claims) {
    const reimNo = numberOf(seed.no)
    const applyBy = seed.by ?? 'u-1001'
    const rejected = tables.claims.find(
      (claim) => seed.resubmits && claim.reimNo === numberOf(seed.resubmits),
    )
    const lines = rejected
      ? tables.lines.filter(({ lineId }) => rejected.reimLines.some((line) => line.lineId === lineId))
      : seed.records.map((record, index) => addRecord(world, `XR${seed.no}${index + 1}`, applyBy, record))
    const claim: ClaimRow = {
      reimNo,
      applyBy,
      applyTime: clock.at(-seed.days),
      reimType: seed.type,
      reimStatus: ClaimState.open,
      // 内部会议 or 客户拜访
      businessNature: seed.type === ClaimType.daily ? 'n-2' : 'n-1',
      customer: seed.type === ClaimType.guests ? '示例客户公司' : '',
      attendNumber: seed.type === ClaimType.guests ? 6 : '',
      applyDesc: rejected ? '因客户改期，返程提前一天' : remarks[seed.type],
      acntUnitId: 'a-1',
      acntDeptId: org.staff(applyBy)!.dept!.deptId,
      retinues: (seed.companions ?? []).map((userId) => ({
        userId,
        userName: org.userName(userId),
        relatedNo: reimNo,
      })),
      reimLines: lines.map((line) => ({ ...toConsumeLine(world, line), reimNo })),
      reimFiles: [],
      userTravelRecords: (seed.type === ClaimType.travel
        ? allowancesOf(lines, org.company('o-1').allowance)
        : []
      ).map((row, index) => ({
        ...row,
        recordId: `TR${seed.no}${index + 1}`,
        realTravelAllewanAmount: seed.granted ?? '',
      })),
      shares: (seed.loans ?? []).map((loanNo) => ({ loanNo, amount: 0 })),
      lastApply: rejected?.reimNo,
    }
    shareOut(world, claim)
    tables.claims.push(claim)
    seedApproval(world, reimNo, applyBy, seed)
    claim.reimStatus = seed.state
  }

  // The user has deleted the record XR1121 of the void claim R20240112.
  tables.lines = tables.lines.filter(({ lineId }) => lineId !== 'XR1121')

  // Replace two generated repayment numbers, such as P900012, by numbers like those of the other sample repayments.
  const repayNos = { R20240109: 'P20240105', R20240110: 'P20240112' }
  for (const [reimNo, repayNo] of Object.entries(repayNos))
    tables.repays.find((repay) => repay.reimNo === reimNo)!.repayNo = repayNo
}
