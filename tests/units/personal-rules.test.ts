// The rules of the personal pages: validation errors, and how contacts and travel standards are listed.
import { expect, test } from 'vitest'
import type { ProfileUpdate } from '#domain/records/staff'
import { limits } from '#domain/rules/limits'
import { contactsByLetter, letterOfContact, splitByMobile } from '../../src/components/personal/contacts'
import { standardsOf } from '../../src/components/personal/cost-standards'
import { completenessOf, profileOf, validateProfile, withBirth } from '../../src/components/personal/profile'
import { validateTitle } from '../../src/components/personal/titles'
import {
  validatePaymentPassword,
  validateSignInPassword,
  type PasswordChange,
} from '../../src/widgets/personal/passwords'

const valid: Pick<ProfileUpdate, 'documentType' | 'idCard' | 'temAccountNo' | 'email'> = {
  documentType: '11',
  idCard: '110101199003071234',
  temAccountNo: '6200****1001',
  email: 'z@a.cn',
}
const [badId, badCard, badMail] = ['请输入正确的证件号！', '请输入正确的银行卡号！', '请输入正确的邮箱！']

test.for<[string, Partial<typeof valid>, string | undefined]>([
  ['nothing missing', {}, undefined],
  ['an identity card without a number', { idCard: '' }, badId],
  ['an identity card of 17 characters', { idCard: valid.idCard.slice(1) }, badId],
  ['a passport without a number', { documentType: '12', idCard: '' }, undefined],
  ['a passport of 20 characters', { documentType: '12', idCard: 'E'.repeat(20) }, undefined],
  ['a passport of 21 characters', { documentType: '12', idCard: 'E'.repeat(21) }, badId],
  ['a permit of 13 characters', { documentType: '13', idCard: 'H'.repeat(13) }, badId],
  ['a permit of 19 characters', { documentType: '14', idCard: 'T'.repeat(19) }, badId],
  ['no type and 21 characters', { documentType: '', idCard: 'X'.repeat(21) }, badId],
  [
    'a bank card of 7 digits, which is reported before the mail address',
    { temAccountNo: '6200100', email: '' },
    badCard,
  ],
  ['no bank card', { temAccountNo: '' }, badCard],
  ['a bank card of 31 digits', { temAccountNo: '6'.repeat(31) }, badCard],
  ['a masked bank card with another digit', { temAccountNo: '6200****1002' }, '请输入完整的银行卡号！'],
  ['no mail address', { email: '' }, badMail],
  ['a mail address of 31 characters', { email: `${'a'.repeat(26)}@b.cn` }, '邮箱不能超过30个字符！'],
])('a profile with %s', ([, change, error]) => {
  expect(validateProfile({ ...profileOf({}), ...valid, ...change }, valid.temAccountNo)).toBe(error)
})

test('the number of an identity card sets birthday and sex; other documents leave them unchanged', () => {
  const profile: ProfileUpdate = { ...profileOf({}), ...valid, sex: '1', birthday: '1980-01-01' }
  expect(withBirth({ ...profile, idCard: '110101199003071224' })).toMatchObject({
    sex: '2',
    birthday: '1990-03-07',
  })
  expect(withBirth({ ...profile, idCard: '11010119900307123X' })).toMatchObject({ sex: '1' })
  expect(withBirth({ ...profile, documentType: '12' })).toEqual({ ...profile, documentType: '12' })
})

test('a profile drops the placeholder of the bank, an unknown document type and repeated roles', () => {
  const staff: object = {
    temAccountOpenBank: '请选择',
    documentType: '99',
    roleCodes: ['a', 'b'],
    sysUserRoles: [{ roleCode: 'b' }, { roleCode: 'c' }],
  }
  const profile = profileOf(staff)
  expect(profileOf({ sysUserRoles: null, temAccountOpenBank: null } as object)).toEqual(profileOf({}))
  expect(profile).toMatchObject({ temAccountOpenBank: '', documentType: '', roleCodes: ['a', 'b', 'c'] })
  expect(completenessOf(profile)).toBe(50)
  expect(completenessOf({ ...valid, temAccountOpenBank: '示例银行' })).toBe(100)
  expect(completenessOf({ ...valid, idCard: '', documentType: '' })).toBe(70)
})

const typed = { loginNo: '13800001001', oldPassword: 'old123', newPassword: 'new123', checkPwd: 'new123' }
const newPassword = (password: string) => ({ newPassword: password, checkPwd: password })

test.for<[Partial<PasswordChange>, signIn: string | undefined, payment: string | undefined]>([
  [{}, undefined, undefined],
  [{ loginNo: '' }, '请输入您的手机号', '请输入您的手机号'],
  [{ oldPassword: '', newPassword: '' }, '请输入原始密码', '请输入原始密码'],
  [{ oldPassword: 'old12' }, undefined, '请输入6位原始密码'],
  [{ newPassword: '' }, '请输入新的密码', '请输入6位新密码'],
  [newPassword('new12'), '请输入6-20位新密码', '密码长度要求6位'],
  [newPassword('n'.repeat(20)), undefined, '密码长度要求6位'],
  [newPassword('n'.repeat(21)), '新密码长度不能超过20位', '密码长度要求6位'],
  [{ checkPwd: '' }, '请再次输入新密码', '请确认新密码'],
  [{ checkPwd: 'new124' }, '请再次确认重复密码', '请再次确认重复密码'],
  [newPassword('old123'), '新密码不能与旧密码一致', '新密码不能与旧密码相同'],
])('a new password with %o', ([change, signIn, payment]) => {
  expect(validateSignInPassword({ ...typed, ...change })).toBe(signIn)
  expect(validatePaymentPassword({ ...typed, ...change })).toBe(payment)
})

test('contacts are sorted by letter, upper or lower case, and those without one come last', () => {
  const contacts = ['', 'b', 'Z', 'B', 'a', '#'].map((firstLetter, index) => ({ firstLetter, index }))
  expect(contactsByLetter(contacts).map(letterOfContact)).toEqual(['A', 'B', 'B', 'Z', '#', '#'])
})

const title = {
  entName: '样板公司',
  taxNo: '9199',
  taxAddr: '示例路1号',
  taxTel: '010-12345678',
  taxBankName: '示例银行',
  taxAccountNo: '6200',
}
test.for<[Partial<typeof title>, string | undefined]>([
  [{}, undefined],
  [{ entName: '', taxNo: '' }, '请输入公司名称'],
  [{ taxTel: '17000000000', taxBankName: '' }, '请输入正确的电话号码'],
  [{ taxTel: '07551234567' }, undefined],
  [{ taxBankName: '' }, '请输入开户银行名称'],
  [{ taxAddr: ' 　' }, '请输入公司注册地址'],
])('an invoice title with %o', ([change, error]) => {
  expect(validateTitle({ ...title, ...change })).toBe(error)
})

test('travel standards are listed with their areas, and as 无 if they are not set', () => {
  const nothing = [{ label: '住宿标准:', areaGroup: '', chargeStandard: '无' }]
  const price = { areaGroup: '一线城市', price: 500 }
  expect(standardsOf({ bgtType: '0', bgtCostStdList: [price] }).lodging).toEqual(nothing)
  expect(standardsOf({ bgtType: '1', bgtCostStdList: null as never }).lodging).toEqual(nothing)
  expect(standardsOf({ bgtType: '1', bgtCostStdList: [] })).toMatchObject({
    lodging: nothing,
    allowance: '无',
    meals: undefined,
  })
  expect(standardsOf({ bgtType: '1', bgtCostStdList: [price, price] }).lodging).toEqual([
    { label: '住宿标准:', areaGroup: '一线城市', chargeStandard: '500 元/天' },
    { label: ' ', areaGroup: '一线城市', chargeStandard: '500 元/天' },
  ])
  expect(standardsOf({ quotaType: '1', quota: 0, balance: 3 }).meals).toEqual({ quota: '无', balance: 3 })
})

test('people with a mobile number, however it is written, are imported from an address book', () => {
  const people = [
    ['\u202A阿姨', '+86 139-0000-0001'],
    ['前台', '010-12345678'],
    ['', '16600000001'],
    ['', '12345'],
    ['长'.repeat(limits.personName.max - 1) + '😀', '13900000002'],
  ].map(([contactName = '', contactMobile = '']) => ({ contactName, contactMobile }))
  const { fit, others } = splitByMobile(people)
  expect(fit.map(({ contactName, contactMobile }) => `${contactName} ${contactMobile}`)).toEqual([
    '阿姨 13900000001',
    '16600000001 16600000001',
    `${'长'.repeat(limits.personName.max - 1)} 13900000002`,
  ])
  expect(others).toEqual(['前台', '12345'])
})
