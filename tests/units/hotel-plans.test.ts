// The texts of a rate plan about payment and cancellation, for each kind of rule.
import { expect, test } from 'vitest'
import { readDate } from '#domain/dates'
import type { GuaranteeRule, Hotel, PrepayRule, PricedPlan } from '#domain/records/hotel'
import { createDates } from '@/shared/business/dates'
import { createHotels } from '@/shared/business/hotels'
import { planNotice, planView, roomLines } from '../../src/components/hotel/plan-texts'

const now = () => readDate('2018-05-20 10:00')
const dates = { ...createDates(now), ...createHotels(now) }
const arrival = '2018-06-01'

type Rules = Partial<Pick<Hotel, 'guaranteeRules' | 'prepayRules'>>
function textsOf(plan: Partial<PricedPlan>, rules: Rules) {
  const fullPlan = { ratePlanName: '含早', averageRate: 288, ...plan } as PricedPlan
  const { changeRule, rule, plantype, planDes } = planView(fullPlan, rules as Hotel, arrival, dates)
  return [changeRule, rule, plantype, planDes]
}
const guaranteed = (rule: Partial<GuaranteeRule>): Rules => ({
  guaranteeRules: [{ guranteeRuleId: 'G', description: '供应商说明', ...rule } as GuaranteeRule],
})
const prepaid = (rule: Partial<PrepayRule>): Rules => ({
  prepayRules: [{ prepayRuleId: 'Y', description: '供应商说明', ...rule } as PrepayRule],
})
const free = ['免费取消', '订单提交后可随时免费取消/变更。']
const strict = '订单一经预订成功，不可变更/取消，如未入住将扣除'

test.for<[string, Rules, string[]]>([
  ['no rules at all', {}, ['', '']],
  ['an unknown rule', { guaranteeRules: [] }, ['', '']],
  ['only for late arrivals', guaranteed({ isTimeGuarantee: true, changeRule: 'NoChange' }), free],
  ['only for several rooms', guaranteed({ isAmountGuarantee: true }), free],
  [
    'for the first night',
    guaranteed({ changeRule: 'NoChange', guaranteeType: 'FirstNightCost' }),
    ['不可取消', `${strict}第一晚房费作为违约金`],
  ],
  [
    'for all nights',
    guaranteed({ changeRule: 'NoChange', guaranteeType: 'FullNightCost' }),
    ['不可取消', `${strict}全额房费作为违约金`],
  ],
  ['for an unknown amount', guaranteed({ changeRule: 'NoChange' }), ['不可取消', '']],
  [
    'free until a day',
    guaranteed({ changeRule: 'NeedSomeDay', day: '2018-06-01', time: '18:00' }),
    ['免费取消', '免费变更/取消,需在06-01日18:00时之前通知'],
  ],
  [
    'free until a day without a time',
    guaranteed({ changeRule: 'NeedSomeDay', day: '2018-06-01' }),
    ['免费取消', '免费变更/取消,需在06-01日之前通知'],
  ],
  [
    'free until now',
    guaranteed({ changeRule: 'NeedSomeDay', day: '2018-05-20', time: '10:00' }),
    ['不可取消', '免费变更/取消,需在05-20日10:00时之前通知'],
  ],
  [
    'free until the next minute',
    guaranteed({ changeRule: 'NeedSomeDay', day: '2018-05-20 00:00:00', time: '10:01' }),
    ['免费取消', '免费变更/取消,需在05-20日10:01时之前通知'],
  ],
  [
    'free until some hours before the arrival',
    guaranteed({ changeRule: 'NeedCheckinTime', hour: 6 }),
    ['免费取消', '免费变更/取消,需在2018-05-31 17:59之前通知'],
  ],
  [
    'free until some hours before the end of that day',
    guaranteed({ changeRule: 'NeedCheckin24hour', hour: 6 }),
    ['免费取消', '免费变更/取消,需在2018-06-01 17:59之前通知'],
  ],
])('a plan that is paid at the hotel, with a guarantee: %s', ([, rules, [status, rule]]) =>
  expect(textsOf({ paymentType: 'SelfPay', guaranteeRuleIds: 'G' }, rules)).toEqual([
    status,
    rule,
    status,
    rule,
  ]),
)

test.for<[string, Rules, string[]]>([
  ['no rules at all', {}, ['免费取消', '']],
  ['an unknown rule', { prepayRules: [] }, ['', '']],
  ['never free', prepaid({ changeRule: 'PrepayNoChange' }), ['不可取消', `${strict}全额房费`]],
  [
    'free until an hour, then for half of the price',
    prepaid({
      changeRule: 'PrepayNeedSomeDay',
      hour: 6,
      deductFeesBefore: 0,
      deductFeesAfter: 1,
      cashScaleFirstAfter: 'Percent',
      deductNumAfter: 50,
    }),
    [
      '限时取消',
      '2018-06-01 17:59前免费变更/取消;之后至2018-06-01 23:59变更/取消,将收取房费的50%作为罚金,之后无法变更/取消,如未入住将扣除全额房费。',
    ],
  ],
  [
    'free until a time',
    prepaid({ changeRule: 'PrepayNeedOneTime', datedateNum: '2018-05-31', time: '18:00' }),
    ['免费取消', '在05-31 18:00前可免费变更取消'],
  ],
  [
    'free until a time without a day',
    prepaid({ changeRule: 'PrepayNeedOneTime', time: '18:00' }),
    ['免费取消', '在 18:00前可免费变更取消'],
  ],
  [
    'free until a time that has passed',
    prepaid({ changeRule: 'PrepayNeedOneTime', datedateNum: '2018-05-19', time: '18:00' }),
    ['不可取消', '在05-19 18:00前可免费变更取消'],
  ],
])('a prepaid plan: %s', ([, rules, [status, rule]]) =>
  expect(textsOf({ paymentType: 'Prepay', prepayRuleIds: 'Y' }, rules)).toEqual([status, rule, status, rule]),
)

test('a rule of an unknown kind shows the text of the supplier', () => {
  const unknown = { changeRule: 'Other' as never }
  for (const [plan, rules] of [
    [{ paymentType: 'SelfPay', guaranteeRuleIds: 'G' }, guaranteed(unknown)],
    [{ paymentType: 'Prepay', prepayRuleIds: 'Y' }, prepaid(unknown)],
  ] as const)
    expect(textsOf(plan, rules)).toEqual(['', '', '', '供应商说明'])
})

test('the notice of a plan matches its payment type', () => {
  const notice = (paymentType: string) => {
    const plan = { ratePlanName: '含早', averageRate: 288, paymentType } as PricedPlan
    return planNotice(planView(plan, {} as Hotel, arrival, dates))
  }
  expect(notice('SelfPay')).toEqual({
    dTitle: '含早',
    dType: '到店付',
    dPayType: '到达预定酒店后，向酒店支付房费，无需在线预付房费',
    dRule: free[1],
    dMoney: '288.00',
  })
  expect(notice('Prepay')).toMatchObject({ dType: '预付', dPayType: '本次订单费用将由公司支付' })
  expect(notice('Points')).toMatchObject({ dType: '', dPayType: '', dRule: '' })
})

test('a room without amenities still has a line about its bathroom', () => {
  expect(roomLines({})).toEqual([{ label: '浴室:', text: '无浴缸' }])
  expect(roomLines({ hasMicrowave: true, hasTV: true, hasBathtub: true })).toEqual([
    { label: '客房设施:', text: '电视 微波炉 ' },
    { label: '浴室:', text: '浴缸' },
  ])
})
