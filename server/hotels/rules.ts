// The guarantee and prepayment rules of rate plans.
import type { GuaranteeRule, PrepayRule } from '#domain/records/hotel'
import { addDays } from '../clock'

const guaranteed: Omit<GuaranteeRule, 'guranteeRuleId' | 'description'> = {
  changeRule: 'NoChange',
  guaranteeType: 'FirstNightCost',
  isTimeGuarantee: false,
  startTime: '',
  endTime: '',
  isTomorrow: false,
  isAmountGuarantee: false,
  amount: 0,
  day: '',
  time: '',
  hour: 0,
}

const guarantee = (id: string, description: string, rule: Partial<GuaranteeRule> = {}): GuaranteeRule => ({
  guranteeRuleId: id,
  description,
  ...guaranteed,
  ...rule,
})

/**
 * Returns all guarantee rules. A rate plan has the id of its rule, such as "G1". `arrivalDate` is the first day of the
 * stay ("2024-05-01"): one of the rules allows a free cancellation until the day before.
 */
export const guaranteeRules = (arrivalDate: string): GuaranteeRule[] => [
  guarantee('G1', '需担保首晚房费，担保后不可变更或取消。'),
  guarantee('G2', '需担保全额房费，担保后不可变更或取消。', { guaranteeType: 'FullNightCost' }),
  guarantee('G3', '需担保首晚房费，入住前一日18:00前可免费取消。', {
    changeRule: 'NeedSomeDay',
    day: addDays(arrivalDate, -1),
    time: '18:00',
  }),
  guarantee('G4', '需担保首晚房费，最晚到店前6小时可免费取消。', { changeRule: 'NeedCheckinTime', hour: 6 }),
  guarantee('G5', '需担保全额房费，入住日24点前6小时可免费取消。', {
    changeRule: 'NeedCheckin24hour',
    hour: 6,
    guaranteeType: 'FullNightCost',
  }),
  guarantee('G6', '18:00至次日06:00到店需担保首晚房费。', {
    changeRule: 'NeedCheckinTime',
    hour: 6,
    isTimeGuarantee: true,
    startTime: '18:00',
    endTime: '06:00',
    isTomorrow: true,
  }),
  guarantee('G7', '预订2间及以内需担保首晚房费。', { isAmountGuarantee: true, amount: 2 }),
  guarantee('G8', '14:00至18:00到店需担保全额房费。', {
    changeRule: 'NeedCheckinTime',
    hour: 6,
    guaranteeType: 'FullNightCost',
    isTimeGuarantee: true,
    startTime: '14:00',
    endTime: '18:00',
  }),
]

const prepay = (id: string, description: string, rule: Partial<PrepayRule>): PrepayRule => ({
  prepayRuleId: id,
  description,
  changeRule: 'PrepayNoChange',
  hour: 0,
  deductFeesBefore: 0,
  deductFeesAfter: 0,
  cashScaleFirstAfter: '',
  deductNumAfter: 0,
  datedateNum: '',
  time: '',
  ...rule,
})

const someDay = { changeRule: 'PrepayNeedSomeDay', hour: 6, deductFeesAfter: 1 } as const

/**
 * Returns all prepayment rules. A rate plan has the id of its rule, such as "Y1". For `arrivalDate`, see
 * `guaranteeRules`.
 */
export const prepayRules = (arrivalDate: string): PrepayRule[] => [
  prepay('Y1', '预付后不可变更或取消。', {}),
  prepay('Y2', '入住日前6小时后取消，扣除首晚房费。', { ...someDay, cashScaleFirstAfter: 'FristNight' }),
  prepay('Y3', '入住日前6小时后取消，扣除50%房费。', {
    ...someDay,
    cashScaleFirstAfter: 'Percent',
    deductNumAfter: 50,
  }),
  prepay('Y4', '入住日前6小时后取消，扣除100元。', {
    ...someDay,
    cashScaleFirstAfter: 'Money',
    deductNumAfter: 100,
  }),
  prepay('Y5', '入住前一日18:00前可免费取消。', {
    changeRule: 'PrepayNeedOneTime',
    datedateNum: addDays(arrivalDate, -1),
    time: '18:00',
  }),
]
