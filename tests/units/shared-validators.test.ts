import { describe, expect, test } from 'vitest'
import { plainAmount } from '#domain/typed-texts'
import { createApi } from '@/shared/api'
import { createBusiness } from '@/shared/business'
import { checks, texts } from '@/shared/business/validators'
import { createUtils } from '@/shared/utils'
import { accountNumber, bareNumber, documentNumber, checks as utilChecks } from '@/shared/utils/checks'
import { createPhone } from './fake-phone'

const long = (count: number) => '长'.repeat(count)

const cases: [keyof typeof checks, yes: string[], no: string[]][] = [
  [
    'checkPhone',
    ['13900000000', '19900000000'],
    ['16900000000', '12900000000', '1390000000', '139000000001', ''],
  ],
  [
    'checkTel',
    ['18900000000', '010-12345678', '01012345678', '0755-1234567'],
    ['17900000000', '010--12345678', '1012345678', '010-123456', '010 12345678'],
  ],
  [
    'isEmail',
    ['a@b.cn', 'li.na-x@mail.example.com', 'a_1@b-c.cn'],
    ['a.@b.cn', 'a@b', '@b.cn', 'a b@c.cn', 'a@b.cn ', 'a@b..cn', ''],
  ],
  ['isBankCard', ['62220000', '6222****-0001', '1'.repeat(30)], ['6222000', '6222000a', '1'.repeat(31), '']],
  [
    'isIDCard',
    ['11010119900307123x', '110101201212311234'],
    ['110101199013071234', '110101199003001234', '010101199003071234', '11010119900307123', ''],
  ],
  ['checkId', ['11010519491231002X'], ['11010519491231002x', '110105194912310021', '99010519491231002X', '']],
  ['isFloat', ['0.5', '12', '12.34', '0.00'], ['0', '012', '12.', '.5', '12.345', '-1', '1,5', '']],
  ['payFloat', ['0', '007', '1.005'], ['1.0005', '1,5', '.5', '1.', '']],
  ['verifyMax', ['9999999999.99', '9999999999.986'], ['9999999999.98', 'x', '']],
  ['verifyMax8', ['1000000', '999999.996'], ['999999.99', 'x', '']],
  ['checkLength', [long(201)], [long(200), '']],
]

describe('checks of typed texts', () => {
  test.each(cases)('%s', (name, yes, no) => {
    const check = checks[name] as (text: string) => boolean
    expect([yes.filter((text) => !check(text)), no.filter(check)]).toEqual([[], []])
  })

  test('write their result to the debug log, and never the input', () => {
    const phone = createPhone({ debug: true })
    const page = phone.open('components/personal/my-info')
    const utils = createUtils(page)
    const business = createBusiness(page, createApi(page, utils), utils)
    expect(business.isIDCard('110101201212311234')).toBe(true)
    expect(phone.lines).toEqual([`${'='.repeat(34)} isIDCard: true`])
  })
})

test.each([
  ['within its limit', '好'.repeat(3), 3, '好'.repeat(3)],
  ['longer', '好'.repeat(4), 3, '好'.repeat(3)],
  ['with an emoji of two units at the cut', '好好😀', 3, '好好'],
  ['with one that ends at the limit', '好😀好', 3, '好😀'],
  ['with a family and a flag, which consist of several characters', '好👨‍👩‍👧🇨🇳', 11, '好👨‍👩‍👧'],
])('a text %s keeps whole characters', (_, text, limit, kept) => {
  expect(utilChecks.cut(text, limit)).toBe(kept)
})

test.each<[unknown, unknown]>([
  [[12.5, '12.5', '12.345元', -3, 1.005].map(texts.toDecimal), ['12.50', '12.50', '12.35', '-3.00', '1.00']],
  [[0, '', undefined, null, 'x'].map(texts.toDecimal), Array(5).fill('0.00')],
  [['0', '12.5', 0, ''].map(texts.formatMoney), ['￥0', '￥12.5', '', '']],
  [[{ realName: '李娜' }, {}, undefined].map(texts.formatName), ['李娜', '-', '-']],
  [
    ['1', 2, '12', '', '1,2'].map((value) => texts.isInArray([1, '2'], value)),
    [true, true, false, false, true],
  ],
  [[undefined, null, '', 0].map(texts.isNan), [true, false, false, false]],
  [
    [0, '', [], Number.NaN, false, ' ', [0], {}].map(utilChecks.isNull),
    [true, true, true, true, true, false, false, false],
  ],
  [['12', '+12', '0', '012', '1.5'].map(utilChecks.isNum), [true, true, false, false, false]],
  [utilChecks.trim(' 1 3\u3000 9\n0 '), '1390'],
  [
    [utilChecks.toDecimal('12.50元'), utilChecks.toDecimal('x')],
    ['￥12.5', undefined],
  ],
  [utilChecks.difference(['a', 'b', 'b'], ['b', 'c']), ['a', 'b', 'c']],
])('numbers, names and small checks: %j', (actual, expected) => expect(actual).toEqual(expected))

test.for([
  ['138 0000-1001 ', '13800001001'],
  ['\u202d+86 138\u00a00000\u00a01001\u202c', '13800001001', 'from an address book'],
  ['110101 19900307 123x', '11010119900307123x'],
  ['86 138 0000 1001', '13800001001'],
  ['86 1380', '861380', 'no country code without a phone number'],
  [' li-na@example.com ', 'li-na@example.com', 'no number'],
  ['6222 **** 0001', '6222 **** 0001', 'a masked one stays as it was sent'],
  ['Ｅ１２３４５６７８', 'E12345678', 'full-width characters of an input method'],
  ['', ''],
])('"%s" becomes "%s"', ([typed, kept]) => {
  expect(bareNumber(typed!)).toBe(kept)
})

test.each([
  ['e 1234 5678', 'E12345678'],
  ['H12345678-01', 'H1234567801'],
  ['110101 19900307 123x', '11010119900307123X'],
  ['Ｃ０１Ｘ００Ｔ４７', 'C01X00T47'],
])('the document number "%s" becomes "%s"', (typed, kept) => {
  expect(documentNumber(typed)).toBe(kept)
})

test.each([
  ['￥1,234.50', '1234.50'],
  ['1,234,567元', '1234567'],
  ['1,23', '1.23'],
  ['1234,5', '1234.5'],
  ['0,123', '0,123'],
  ['1.234,50', '1.234,50'],
  ['1,234,5', '1,234,5'],
])('the amount "%s" becomes "%s"', (typed, kept) => {
  expect(plainAmount(typed)).toBe(kept)
})

test.each([
  ['8613 8000 01001', '8613800001001'],
  ['6222 **** 0001', '6222 **** 0001'],
])('the bank account "%s" becomes "%s"', (typed, kept) => {
  expect(accountNumber(typed)).toBe(kept)
})
