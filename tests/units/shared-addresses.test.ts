import { describe, expect, test } from 'vitest'
import type { ParameterName } from '@/between-pages'
import { RulesOf } from '@/between-pages/codes'
import { createUtils } from '@/shared/utils'
import type { Release } from '../../src/phone/release'
import { createPhone } from './fake-phone'

const utilsOf = (address: string, environment = {}) => createUtils(createPhone(environment).open(address))

test.each([
  ['TYPE', '1'],
  ['page_type', 'from hotel'],
  ['page', ''],
  ['c', ''],
  ['tc', '7'],
  ['from', 'a'],
  ['plus', 'a+b'],
  ['half', '50%'],
  ['city', '北京#1 楼'],
  ['empty', ''],
])('the parameter %s reads as "%s"', (key, value) => {
  const query =
    'type=1&page_type=from+hotel&tc=7&fromtag=x&from=a&from=b&plus=a%2Bb&half=50%&city=北京%231 楼&empty='
  expect(utilsOf(`components/hotel/hotel-list?${query}`).getUrlParam(key as ParameterName)).toBe(value)
})

test('a parameter may contain any characters, which add no other parameter', () => {
  const utils = utilsOf('components/main/main-mv')
  const name = '张&no=2+3 100%#?=\n李'
  const address = utils.pageAddress('components/main/loan', { name, no: 1, missing: undefined } as object)
  expect(address).toMatch(/^file:\/\/assets\/dist\/components\/main\/loan\?name=[^&]+&no=1$/)
  const next = utilsOf(address)
  expect([next.getUrlParam('name' as ParameterName), next.getUrlParam('no')]).toEqual([name, '1'])
})

test.each([
  ['file://assets/dist/components/main/loan?no=1', 'file://assets/dist/'],
  [
    'file:///var/travel.app/bundlejs/components/main/loan?from=/bundlejs/',
    'file:///var/travel.app/bundlejs/',
  ],
])('the addresses of other pages, seen from %s', (address, base) => {
  const phone = createPhone()
  const utils = createUtils(phone.open(address))
  expect(utils.getBaseUrl()).toBe(base)
  utils.openURL('components/bill/bill-list')
  utils.push(`${base}components/bill/bill-list`)
  expect(phone.stack().slice(1)).toEqual(
    Array(2).fill(`${base}components/bill/bill-list`.replace('file://assets/dist/', '')),
  )
})

test('`openWith` stores its record before it opens the page', async () => {
  const phone = createPhone()
  const utils = createUtils(phone.open('components/main/loan-list'))
  const rules = { changeRule: '不得改期', returnRule: '' }
  const opened = utils.openWith('refundRule', rules, 'components/order/change-instruction', {
    index: RulesOf.children,
  })
  expect([phone.stored.get('refundRule'), phone.stack().length]).toEqual([JSON.stringify(rules), 1])
  expect([await opened, phone.stack().at(-1)]).toEqual([true, 'components/order/change-instruction?index=1'])
  phone.stored.set('broken', '{"a"')
  expect(await Promise.all(['refundRule', 'broken', 'absent'].map((key) => utils.read(key)))).toEqual([
    rules,
    undefined,
    undefined,
  ])
})

test('a stored text is read as it was, whether the phone keeps it with quotes or without', async () => {
  const phone = createPhone()
  const utils = createUtils(phone.open('components/hotel/hotel-index'))
  await Promise.all([utils.write('hotel-keyword', '7'), utils.write('msgKey', '7')])
  // @ts-expect-error: a text that is stored without quotes is no record
  const misread = await utils.read('msgKey')
  expect([await utils.read('hotel-keyword'), await utils.readText('msgKey'), misread]).toEqual(['7', '7', 7])
  expect(['hotel-keyword', 'msgKey'].map((key) => phone.stored.get(key))).toEqual(['"7"', '7'])
})

test('`forgetUser` removes the data of the user', async () => {
  const phone = createPhone()
  for (const key of ['token', 'userAllInfo', 'loginNo', 'loginParams', 'code', 'expense'])
    phone.stored.set(key, '1')
  await createUtils(phone.open('components/personal/my-settings')).forgetUser()
  expect([...phone.stored.keys()]).toEqual(['loginNo', 'loginParams', 'code'])
})

describe('the environment', () => {
  test.each<[Release, string | undefined]>([
    ['0', '7'],
    ['1', 'uat-7'],
    ['2', 'test-7'],
    ['3', undefined],
  ])('release %s is build %s', (release, label) =>
    expect(utilsOf('login-mv', { release }).getbuildVersion()).toBe(label),
  )

  test.each([
    [3072, [3072]],
    [3073, [3072, 1]],
    [6144, [3072, 3072]],
  ])('a log message of %i characters', (length, pieces) => {
    const phone = createPhone({ debug: true })
    createUtils(phone.open('login-mv')).log('x'.repeat(length))
    expect(phone.lines.map((line) => line.replace(/^={34} /, '').length)).toEqual(pieces)
  })

  test('without debugging there is no log', () => {
    const phone = createPhone({ debug: false })
    createUtils(phone.open('login-mv')).log('x')
    expect(phone.lines).toEqual([])
  })
})
