// The sample meal quotas, the paid meals, and the applications to change a quota. `no: 102` stands for the application
// Q20240102.
import { MessageKind, Subject } from '#domain/codes/messages'
import { QuotaState } from '#domain/codes/quotas'
import { inTurn } from '../in-turn'
import { restaurantsOf } from '../meals'
import { discountedAmount } from '../payments'
import type { World } from '../world'

interface Seed {
  no: number
  by: string
  amount: number
  /** how many days before the server's start the application was submitted */
  days: number
  remark: string
  /** the last day of the new quota, counted from the server's start; without it the quota is permanent */
  until?: number
  /** true if approved, false if rejected, missing if not decided yet */
  passed?: boolean
}

const requests: Seed[] = [
  { no: 102, by: 'u-1001', amount: 2000, days: 40, remark: '团队用餐增加', passed: true },
  { no: 103, by: 'u-1001', amount: 5000, days: 20, remark: '客户接待', until: 30, passed: false },
  { no: 101, by: 'u-1001', amount: 2600, days: 1, remark: '项目加班用餐', until: 30 },
  { no: 211, by: 'u-1006', amount: 1200, days: 9, remark: '外勤增多', until: 60, passed: true },
  { no: 201, by: 'u-1006', amount: 1500, days: 2, remark: '客户现场支持', until: 20 },
  { no: 202, by: 'u-1008', amount: 1300, days: 1, remark: '餐标调整' },
]

/**
 * Adds the meal quota of each person, the paid meals of u-1001, and some applications to change a quota, with their
 * approvals and messages. Call it after `seedPeople`.
 */
export function seedQuotas({ tables, clock, flow, messages }: World): void {
  for (const { userId } of tables.staff)
    tables.quotas.push({ userId, quota: 1000, credits: [{ amount: 1000, time: clock.at(-20, '08:00:00') }] })
  const own = tables.quotas.find(({ userId }) => userId === 'u-1001')!
  own.credits = [1, 2, 3, 4, 5].map((month) => ({ amount: 600, time: clock.at(-30 * month, '08:00:00') }))

  const merchants = restaurantsOf('110100').slice(0, 3)
  for (let n = 1; n <= 40; n++) {
    const { shopName, discount, serviceTel } = inTurn(merchants, n - 1)
    const billAmount = 18 + 4 * (n % 12)
    tables.meals.push({
      userId: 'u-1001',
      orderNo: `E${20_240_100 + n}`,
      merchantName: shopName,
      billAmount,
      recordAmount: discountedAmount(billAmount, discount),
      recordTime: clock.at(-Math.round((41 - n) * 1.5), n % 2 ? '12:15:30' : '18:40:10'),
      links: n === 7 ? [] : [serviceTel],
    })
  }

  for (const { no, by, amount, days, remark, until, passed } of requests) {
    const applyNo = `Q${20_240_000 + no}`
    tables.quotaRequests.push({
      applyNo,
      userId: by,
      applyQuota: amount,
      applyTime: clock.at(-days),
      quotaEndDate: until ? clock.day(until) : '',
      remark,
      state: QuotaState.open,
    })
    flow.start(applyNo, { at: clock.at(-days) })
    if (passed !== undefined) flow.decideOpenTask(applyNo, { passed, at: clock.at(-days, '15:10:00') })
  }
  messages.post(
    'u-1001',
    MessageKind.system,
    '额度已调整',
    { subType: Subject.quota, bizNo: 'Q20240102' },
    clock.at(-39),
  )
}
