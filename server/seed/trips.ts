// The sample business trips and other matters. `no: 101` stands for the trip T20240101, or for the matter S20240101.
import { MatterState, MatterType, TripDirection, TripMethod } from '#domain/codes/trips'
import type { Trip } from '#domain/records/trip'
import { inTurn } from '../in-turn'
import type { MatterRow } from '../tables'
import type { World } from '../world'
import { generalManager, seedApproval, type SeedApproval } from './applications'
import { cities } from './cities'

const { there, back, between } = TripDirection
const { open, cancelled, sentBack, passed, voided } = MatterState

/**
 * One journey of a trip. `day` is counted from the server's start: 7 is a week after it. `by` is the means of
 * transport, by default a plane.
 */
type Leg = [from: string, to: string, day: number, direction: TripDirection, by?: TripMethod]

interface Seed extends SeedApproval<MatterState> {
  no: number
  by?: string
  purpose: string
  legs: Leg[]
  loan?: number
  companions?: string[]
  /** the `no` of the rejected sample application that this one resubmits */
  resubmits?: number
}

const visit = (to: string, day: number, days = 3): Leg[] => [
  ['北京', to, day, there],
  [to, '北京', day + days, back],
]

const visited = ['上海', '广州', '深圳', '成都', '杭州', '武汉', '西安', '南京']

const trips: Seed[] = [
  ...Array.from({ length: 16 }, (_, index) => {
    const city = inTurn(visited, index)
    const days = 15 + index * 5
    return {
      no: 109 + index,
      days,
      state: passed,
      purpose: `${city}客户回访`,
      legs: visit(city, 3 - days),
    }
  }),
  { no: 108, days: 13, state: cancelled, purpose: '厦门行业会议', legs: visit('厦门', -5) },
  { no: 105, days: 12, state: voided, purpose: '青岛渠道拜访', legs: visit('青岛', 3) },
  { no: 104, days: 10, state: passed, purpose: '上海项目验收', legs: visit('上海', -2) },
  {
    no: 103,
    days: 8,
    state: sentBack,
    purpose: '华东客户巡访',
    loan: 3000,
    companions: ['u-1006'],
    legs: [
      ['北京', '上海', 12, there],
      ['上海', '杭州', 14, between, TripMethod.train],
      ['杭州', '北京', 16, back],
    ],
    opinion: '行程与项目计划不符',
  },
  {
    no: 107,
    days: 6,
    state: sentBack,
    purpose: '深圳供应商考察',
    legs: visit('深圳', 12),
    opinion: '请说明考察安排',
  },
  {
    no: 102,
    days: 4,
    state: open,
    purpose: '广州产品发布会',
    legs: visit('广州', 2, 2),
    furtherApprovers: [generalManager],
  },
  {
    no: 106,
    days: 2,
    state: open,
    purpose: '深圳供应商考察（附安排）',
    legs: visit('深圳', 12),
    resubmits: 107,
  },
  {
    no: 101,
    days: 1,
    state: open,
    purpose: '上海客户现场调研',
    legs: visit('上海', 7),
    companions: ['u-1006'],
  },
  { no: 211, by: 'u-1007', days: 7, state: passed, purpose: '杭州用户访谈', legs: visit('杭州', 2) },
  {
    no: 201,
    by: 'u-1008',
    days: 1,
    state: open,
    purpose: '上海项目启动',
    legs: visit('上海', 7, 5),
    loan: 1500,
  },
  ...[1, 7, 15, 23, 32, 40].map((days, index) => {
    const city = inTurn(visited, index)
    const purpose = `${city}现场支持`
    return { no: 221 + index, by: `u-${1015 + index}`, days, state: open, purpose, legs: visit(city, 8) }
  }),
]

const matters: (Omit<Seed, 'legs' | 'purpose'> & { amount: number; text?: string })[] = [
  ...[99, 250, 1680, 36.5, 480, 20].map((amount, index) => ({
    no: 107 + index,
    days: 20 + index * 6,
    state: passed,
    amount,
  })),
  { no: 106, days: 16, state: cancelled, amount: 300 },
  { no: 105, days: 13, state: voided, amount: 560 },
  { no: 104, days: 9, state: passed, amount: 2600 },
  { no: 103, days: 7, state: sentBack, amount: 88.8, opinion: '请附报价单' },
  { no: 102, days: 3, state: open, amount: 0.5, furtherApprovers: [generalManager] },
  { no: 101, days: 1, state: open, amount: 1200 },
  { no: 211, by: 'u-1008', days: 8, state: passed, amount: 150 },
  { no: 201, by: 'u-1006', days: 1, state: open, amount: 320 },
]

const matterTexts = {
  [MatterType.purchase]: '采购会议室用品',
  [MatterType.seal]: '合作协议用印',
  [MatterType.other]: '团队活动场地申请',
}

/** Adds the sample business trips and other matters, with their approvals. Call it after `seedPeople`. */
export function seedTrips(world: World): void {
  const { tables, clock, org } = world

  function add(seed: Omit<Seed, 'legs' | 'purpose'>, letter: 'T' | 'S', fields: Partial<MatterRow>) {
    const matterNo = `${letter}${20_240_000 + seed.no}`
    const applyBy = seed.by ?? 'u-1001'
    const matter: MatterRow = {
      matterNo,
      matterType: MatterType.trip,
      applyBy,
      applyTime: clock.at(-seed.days),
      matterStatus: open,
      purpose: '',
      applyDesc: '',
      matterAmount: 0,
      planRepayDate: '',
      temTemTravelTogether: (seed.companions ?? []).map((userId) => {
        const { userName, orgMsg } = org.staff(userId)!
        return { userId, userName, orgMsg }
      }),
      temTravelTrip: [],
      accounting: [],
      acntUnitId: '',
      acntDeptId: '',
      lastApply: seed.resubmits ? `${letter}${20_240_000 + seed.resubmits}` : undefined,
      ...fields,
    }
    tables.matters.push(matter)
    // Pass `voided` for a cancelled application: `seedApproval` expects the state of a loan, where the code of
    // `cancelled` means `toPay`.
    const state = seed.state === cancelled ? voided : seed.state
    seedApproval(world, matterNo, applyBy, { ...seed, state })
    matter.matterStatus = seed.state
  }

  for (const seed of trips) {
    const matterNo = `T${20_240_000 + seed.no}`
    const userId = seed.by ?? 'u-1001'
    const code = (name: string) => cities.find((city) => city.name === name)!.areaCode
    const legs = seed.legs.map(([from, to, day, direction, by = TripMethod.plane], index): Trip => ({
      tripId: `TS${seed.no}${index + 1}`,
      userId,
      matterNo,
      tripDir: direction,
      tripMethod: by,
      startTime: clock.day(day),
      endTime: '',
      startCity: code(from),
      startCityName: `${from}市`,
      destCity: code(to),
      destCityName: `${to}市`,
      hotelCity: direction === back ? '' : code(to),
      hotelCityName: direction === back ? '' : `${to}市`,
    }))
    // Store copies: if the user edits these journeys later, the submitted application must keep the original ones.
    tables.trips.push(...legs.map((leg) => ({ ...leg })))
    add(seed, 'T', {
      purpose: seed.purpose,
      applyDesc: `${seed.purpose}，行程已与对方确认。`,
      temTravelTrip: legs,
      loanTotal: seed.loan,
      planRepayDate: clock.day(30 - seed.days),
      accounting: [
        {
          accountingType: 'PROJECT',
          accountingTypeName: '项目',
          accountingCode: 'PJ01',
          accountingCodeName: '项目一',
        },
      ],
      acntUnitId: 'a-1',
      acntDeptId: org.staff(userId)!.dept!.deptId,
    })
  }

  for (const seed of matters) {
    const matterType = inTurn([MatterType.other, MatterType.purchase, MatterType.seal], seed.no % 100)
    add(seed, 'S', { matterType, matterAmount: seed.amount, applyDesc: matterTexts[matterType] })
  }
}
