// Reimbursements R…, each with records of its own.
import { ClaimState, ClaimType } from '../../src/shared/codes/claims'
import { CostKind } from '../../src/shared/codes/lines'
import type { Step } from '../approvals/workflow'
import { showLine } from '../claims/consumption'
import { allowancesOf, shareOut } from '../claims/sums'
import { inTurn } from '../in-turn'
import type { ClaimRow } from '../tables'
import type { World } from '../world'
import { finance, follow, generalManager, type Course } from './applications'
import { natures } from './natures'
import { addRecord, type RecordSeed } from './records'

interface Seed extends Course {
  no: number
  by?: string
  to: ClaimState
  type: ClaimType
  records: RecordSeed[]
  loans?: string[]
  companions?: string[]
  /** what an approver has granted as travel allowance */
  granted?: number
  /** number of the rejected claim that it submits anew, with the same records */
  after?: number
}

const administration: Step = { name: '费用归属部门审批', userId: 'u-1005', executor: 'COST' }
const chosen: Step = { ...generalManager, executor: 'DESU' }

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
    to: ClaimState.draft,
    type: ClaimType.daily,
    records: [{ item: CostKind.other, amount: 50, days: 6 }],
  },
  {
    no: 111,
    days: 60,
    to: ClaimState.settled,
    type: ClaimType.guests,
    records: [{ item: CostKind.meal, amount: 420, days: 62 }],
  },
  {
    no: 110,
    days: 45,
    to: ClaimState.settled,
    type: ClaimType.daily,
    records: [{ ...office(1200, 47), invoiceId: 'I20240113' }],
    loans: ['L20240111'],
  },
  {
    no: 109,
    days: 30,
    to: ClaimState.settled,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 550, days: 34, way: 'there', files: ['I20240109'] },
      { item: CostKind.flight, amount: 550, days: 31, way: 'back' },
      { item: CostKind.stay, amount: 2100, days: 34, company: true, invoiceId: 'I20240104' },
    ],
    loans: ['L20240107'],
    companions: ['u-1006', 'u-1007'],
    further: [administration, chosen, finance],
  },
  {
    no: 106,
    days: 18,
    to: ClaimState.refused,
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
    to: ClaimState.voided,
    type: ClaimType.daily,
    records: [{ item: CostKind.courier, amount: 18, days: 15 }],
  },
  {
    no: 107,
    days: 12,
    to: ClaimState.paying,
    type: ClaimType.daily,
    records: [{ item: CostKind.phone, amount: 99, days: 13 }],
  },
  {
    no: 105,
    days: 10,
    to: ClaimState.sentBack,
    type: ClaimType.travel,
    records: [
      { item: CostKind.train, amount: 553, days: 36, way: 'there' },
      { item: CostKind.train, amount: 553, days: 34, way: 'back' },
      { item: CostKind.stay, amount: 760, days: 36 },
    ],
    companions: ['u-1006'],
    opinion: '住宿发票抬头有误，请更换后重新填报',
  },
  { no: 104, days: 7, to: ClaimState.toPay, type: ClaimType.daily, records: [office(230.5, 8)] },
  {
    no: 113,
    days: 6,
    to: ClaimState.sentBack,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 880, days: 11, way: 'there' },
      { item: CostKind.flight, amount: 910, days: 8, way: 'back' },
    ],
    opinion: '请说明行程变更原因',
  },
  {
    no: 103,
    days: 5,
    to: ClaimState.passedOn,
    type: ClaimType.travel,
    records: [{ item: CostKind.train, amount: 553, days: 7, way: 'there' }],
    granted: 200,
    further: [finance],
  },
  {
    no: 102,
    days: 2,
    to: ClaimState.open,
    type: ClaimType.guests,
    records: [{ item: CostKind.meal, amount: 680, days: 4 }],
  },
  {
    no: 101,
    days: 1,
    to: ClaimState.open,
    type: ClaimType.travel,
    records: [
      { item: CostKind.flight, amount: 960, days: 12, way: 'there' },
      { item: CostKind.flight, amount: 1020, days: 9, way: 'back' },
      { item: CostKind.stay, amount: 1280, days: 12, company: true },
      { item: CostKind.meal, amount: 86, days: 10 },
    ],
    loans: ['L20240108'],
  },
  { no: 108, days: 1, to: ClaimState.open, type: ClaimType.travel, records: [], after: 113 },
  { no: 211, by: 'u-1006', days: 9, to: ClaimState.toPay, type: ClaimType.daily, records: [office(168, 10)] },
  {
    no: 201,
    by: 'u-1007',
    days: 1,
    to: ClaimState.open,
    type: ClaimType.travel,
    records: [
      { item: CostKind.train, amount: 553, days: 6, way: 'there' },
      { item: CostKind.train, amount: 553, days: 4, way: 'back' },
    ],
  },
  ...[1, 5, 13, 21, 30, 40].map((days, index) => ({
    no: 221 + index,
    by: `u-${1015 + index}`,
    days,
    to: ClaimState.open,
    type: ClaimType.daily,
    records: [office(120 + index * 45, days + 1)],
  })),
]

export function seedClaims(world: World): void {
  const { tables, clock, org } = world
  const numberOf = (no: number) => `R${20_240_000 + no}`

  for (const seed of claims) {
    const reimNo = numberOf(seed.no)
    const applyBy = seed.by ?? 'u-1001'
    const earlier = tables.claims.find((claim) => seed.after && claim.reimNo === numberOf(seed.after))
    const lines = earlier
      ? tables.lines.filter(({ lineId }) => earlier.reimLines.some((line) => line.lineId === lineId))
      : seed.records.map((record, index) => addRecord(world, `XR${seed.no}${index + 1}`, applyBy, record))
    const claim: ClaimRow = {
      reimNo,
      applyBy,
      applyTime: clock.at(-seed.days),
      reimType: seed.type,
      reimStatus: ClaimState.open,
      businessNature: inTurn(natures, seed.no).natureId,
      customer: seed.type === ClaimType.guests ? '示例客户公司' : '',
      attendNumber: seed.type === ClaimType.guests ? 6 : '',
      applyDesc: remarks[seed.type],
      acntUnitId: 'a-1',
      acntDeptId: org.staff(applyBy)!.dept!.deptId,
      retinues: (seed.companions ?? []).map((userId) => ({
        userId,
        userName: org.userName(userId),
        relatedNo: reimNo,
      })),
      reimLines: lines.map((line) => ({ ...showLine(world, line), reimNo })),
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
      lastApply: earlier?.reimNo,
    }
    shareOut(world, claim)
    tables.claims.push(claim)
    follow(world, reimNo, applyBy, seed)
    claim.reimStatus = seed.to
  }

  // Its owner has deleted the record of the withdrawn claim since.
  tables.lines = tables.lines.filter(({ lineId }) => lineId !== 'XR1121')

  const offsets = { R20240109: 'P20240105', R20240110: 'P20240112' }
  for (const [reimNo, repayNo] of Object.entries(offsets))
    tables.repays.find((repay) => repay.reimNo === reimNo)!.repayNo = repayNo
}
