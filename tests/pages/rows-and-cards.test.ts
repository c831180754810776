// Cards, headers and rows of lists: what their attributes show, and what their own controls report.
import type { Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, serveFixtures } from '../browser'
import { openWidgetPage } from './widget-page'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))

const picture = 'assets:check_normal.png'
const allButtons = { showcancel: '', showagain: true, showconfirm: 'true' }

// A bare attribute sets a flag; the text "false" clears it.
const renderCases: [tag: string, attributes: object, text: string, pictures: number][] = [
  ['list-search', { date: '1日', number: 'N1' }, '1日 N1 查看详情', 2],
  ['list-search', { ...allButtons, money: '0.00' }, '0.00 查看详情 取消申请 重新填报 确认还款', 2],
  ['list-search', { ...allButtons, label: '金额', number: 'N1', showfooterright: '0' }, '金额 N1', 2],
  ['list-search', { showfooterright: '1', showcancel: 'false' }, '查看详情', 2],
  [
    'list-fly-order',
    { label: '京沪', number: '￥5', ...allButtons },
    '￥5 查看详情 取消预订 重新填报 确认还款',
    1,
  ],
  ['list-my-order', { orderno: 'H1', date: '1日', label: '酒店', showhotel: 'true' }, '1日 酒店 查看详情', 1],
  [
    'list-my-order',
    { orderno: 'H1', date: '1日', label: '酒店', showhotel: '', showfly: '', showorder: '' },
    'H1 1日 酒店 酒店 查看详情',
    1,
  ],
  [
    'list-ins-item',
    { orderno: 'P1', date: '1日', number: '30.5', ...allButtons },
    '保单编号：P1 1日 ￥30.5 申请退款 查看详情 取消预订 重新填报',
    1,
  ],
  ['list-loan-apply-item', { repaymentdate: '2日' }, '借款单号： 2日前还款 查看详情', 1],
  ['flight-two-header', { endtime: '00:20', days: 1 }, '00:20 +1 退改签规则', 5],
  ['flight-three-header', { endtime: '00:20', days: '0' }, '00:20', 4],
  ['flight-one-header', { endtime: '00:20', days: '2', startdate: '1日' }, '00:20 +2', 3],
  ['flight-two-header', { showchange: true, showrefund: true, showreturn: '' }, '去程', 4],
  ['order-header', { statetxt: '已支付', count: 0 }, '已支付', 1],
  ['order-header', { count: '0.00', show: '', des: '因为' }, '因为 ￥0.00', 1],
  ['hotel-header', { count: 0, showtitle: '', hoteltitle: '房' }, '房', 2],
  ['list-figure-item', { name: '张三', telno: '138', check: picture }, '张三 138', 2],
  ['list-person-item', { name: '张三', othercardname: '护照' }, '张三', 2],
  ['list-person-item', { name: '张三', othercardname: '护照', isshowothercard: '' }, '张三 身份证 护照', 6],
  ['list-consume-item', { money: '5', count: 3 }, '共3晚 ￥5 复制', 1],
  ['list-consume-item', { money: '5', showfill: true, showimg: true }, '￥5 补填信息', 2],
  ['list-consume-item', { money: '5', showfill: true, showdelete: true, showimg: true }, '￥5', 2],
  ['list-consume-item', { money: '5', showfill: 'false', showdelete: true }, '￥5 复制', 2],
  ['list-check-item', { showimg: 'true', showfill: true, amount: '5' }, '5', 1],
  [
    'travel-allowance-list',
    { startdateshow: false, enddate: '2日', travelallewanamount: '￥3' },
    '至 缺失 2日 ￥3',
    1,
  ],
  ['travel-allowance-list', { rightshow: false, enddateshow: 'false' }, '至 缺失 申请额 实发额', 0],
  ['list-item-msg', { msg: '好' }, '好', 2],
  ['list-item-msg', { msg: '好', unread: 'false' }, '好', 1],
]
test('the attributes decide what is shown', async () => {
  const { page, mount, shownText, countPictures } = await openWidgetPage(browser, fixtures)
  for (const [tag, attributes, text, count] of renderCases) {
    await mount('box-btn')
    await mount(tag, attributes)
    expect
      .soft([tag, attributes, await shownText(), await countPictures()])
      .toEqual([tag, attributes, text, count])
  }
  await page.close()
})

const order = { orderno: 'H1', status: '18', index: 2, ...allButtons }
const record = { no: 2, lineid: 'L1', mdate: '202612', modifystate: '1' }
const detail = 'onDetail {"no":"H1","s":"18"}'

// Taps on texts, or on pictures by their index.
const tapCases: [tag: string, attributes: object, taps: (string | number)[], events: string[]][] = [
  [
    'list-search',
    { ...order, number: 'N1' },
    ['查看详情', '取消申请', '重新填报', '确认还款'],
    [
      'onDetail {"no":"N1","s":"18"}',
      'onCancel {"no":"N1","index":2}',
      'onAgain {"index":2}',
      'onConfirm {}',
    ],
  ],
  [
    'list-fly-order',
    order,
    ['查看详情', '取消预订', '重新填报', '确认还款'],
    [detail, 'onCancel {"no":"H1"}', 'onAgain {"index":2}', 'onConfirm {}'],
  ],
  ['list-loan-apply-item', order, ['查看详情', '申请退款'], [detail, 'onConfirm {"no":"H1"}']],
  [
    'flight-two-header',
    { showbtn: 'true', showchange: true, showrefund: true, showchild: true },
    ['退改签规则', '申请改签', '申请退款', '儿童/婴儿票说明'],
    ['onrule {}', 'onchange {}', 'onrefund {}', 'onchildrule {}'],
  ],
  [
    'order-header',
    { count: 5 },
    ['￥5', 0, '￥5'],
    ['onpull {"down":true}', 'onpull {"down":false}', 'onpull {"down":true}'],
  ],
  [
    'order-header',
    { count: 5, show: true, des: '因为' },
    ['因为', '￥5'],
    ['onshowmore {}', 'onpull {"down":true}'],
  ],
  ['order-header', { count: 5, pullimg: '' }, ['￥5'], []],
  ['hotel-header', { count: 7 }, [1, '7'], ['backclick {}', 'onhotelimg']],
  ['list-figure-item', { show: true, index: 2 }, [1], ['selectitem {"index":2}']],
  ['list-figure-item', { showdelete: 'true' }, [1], ['deleteitem {"index":""}']],
  [
    'list-person-item',
    { isshowothercard: true, othercardname: '护照', index: 3, index2: 'Z' },
    ['身份证', '护照'],
    ['idcardclick {"index":3,"index2":"Z"}', 'othercardclick {"index":3,"index2":"Z"}'],
  ],
  [
    'list-consume-item',
    { ...record, showimg: true },
    [1, '复制'],
    [
      'onselected {"index":2,"type":true,"lineid":"L1","modifystate":"1","date":"202612"}',
      'onCopy {"index":2,"lineId":"L1","date":"202612","modifystate":"1"}',
    ],
  ],
  [
    'list-consume-item',
    { ...record, showdelete: true, left: 82 },
    [0],
    ['selectDelete {"index":2,"lineId":"L1","date":"202612"}'],
  ],
  [
    'list-check-item',
    { no: 1, showimg: 'true', rightwidth: '100' },
    [1],
    ['onselected {"index":1,"type":"true","lineid":""}'],
  ],
  ['list-item-apply', { index: 1 }, [0], ['deleteloan {"index":1}']],
  [
    'list-travel-item',
    { index: 1, tripid: 'T1', showdelete: 'true' },
    [1],
    ['deleteitem {"index":1,"tripId":"T1"}'],
  ],
]
test('each control reports its own taps', async () => {
  const { page, mount, tap, tapPicture, takeEvents } = await openWidgetPage(browser, fixtures)
  for (const [tag, attributes, taps, events] of tapCases) {
    await mount('box-btn')
    await mount(tag, attributes)
    for (const target of taps) await (typeof target === 'string' ? tap(target) : tapPicture(target))
    expect.soft([tag, await takeEvents()]).toEqual([tag, events])
  }
  await page.close()
})

test('a tap between the buttons of an order opens the order; that of an insurance policy does nothing', async () => {
  const { page, mount, takeEvents } = await openWidgetPage(browser, fixtures)
  const gap = async () => {
    const { x, y } = (await page.getByText('查看详情').boundingBox())!
    await page.mouse.click(x - 4, y + 10)
  }
  await mount('list-my-order', order)
  await gap()
  await mount('list-ins-item', order)
  await gap()
  expect(await takeEvents()).toEqual([detail])
  await page.close()
})

test('a flight keeps the colour that it was created with', async () => {
  const { page, mount, shownText } = await openWidgetPage(browser, fixtures)
  const label = page.getByText('返程')
  await mount('flight-two-header', { showreturn: 'true', isback: 'true' })
  await mount('flight-two-header', { showreturn: 'true' })
  expect(await label.evaluate((element) => getComputedStyle(element).backgroundColor)).toBe(
    'rgb(241, 158, 194)',
  )
  await mount('flight-two-header', {})
  expect(await shownText()).toBe('退改签规则')
  await page.close()
})
