// The common widgets as pages use them: attributes and messages in, events out.
import type { Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, serveFixtures } from '../browser'
import { selectedNames } from '../user'
import { openWidgetPage } from './widget-page'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))

const back = 'assets:top-back.png'
const loan = { item1: '报销', item2: '￥5', item3: '处理中', item4: '06-12' }

// A bare attribute sets a flag; the text "false" clears it.
const renderCases: [tag: string, attributes: object, text: string, pictures: number][] = [
  ['nav-header', { title: '标题', left: back, leftShow: '', right: back, rightshow: 'true' }, '标题', 2],
  [
    'nav-header',
    { title: '标题', left: back, leftShow: 'false', right: back, rightshow: false, righttext: '保存' },
    '标题 保存',
    0,
  ],
  ['nav-header', { title: '标题', right: back, righttext: '保存', showrighttext: 'false' }, '标题', 1],
  ['w-navbar', { title: '标题', righttext: '保存' }, '标题', 1],
  ['w-navbar', { title: '标题', righttext: '保存', showtext: '' }, '标题 保存', 1],
  ['count-header', { title: '标题', ms: back, me: back, ss: back, se: back }, '标题', 1],
  ['count-header', { title: '标题', ms: back, me: back, ss: back, se: back, rightshow: true }, '标题 :', 5],
  ['content-list', { lefttext: '日期', showright: 'true' }, '日期', 1],
  ['content-list', { lefttext: '日期', middletext: 0, showimg: false, righttext: '天' }, '日期 0 天', 0],
  ['content-list', { lefttext: '日期', showright: 'false' }, '日期', 0],
  ['list-item-loan', { ...loan, usage: '类型：', item5: '差旅' }, '报销 ￥5 处理中 06-12 差旅', 1],
  ['list-item-loan', { ...loan, usage: '类型：', itemrightshow: 'true' }, '报销 ￥5 处理中 06-12 类型：', 1],
  ['img-item', { imgtitle: '机票', imgsrc: back }, '机票', 0],
  ['img-item', { imgtitle: '机票', imgsrc: back, show: '', showbadge: true }, '机票', 1],
  ['img-item', { imgtitle: '机票', imgsrc: back, showbox: 'true' }, '机票', 2],
  ['img-item', { imgtitle: '机票', imgsrc: back, showbox: 'true', showbadge: false }, '机票', 1],
  [
    'card-msg-item',
    { date: '今天', des: '维护', unread: true, bizType: 'BULLETIN' },
    '今天 公告 维护 点击查看',
    0,
  ],
  ['card-msg-item', { date: '今天', des: '维护', unread: true, bizType: 'SYS' }, '今天 新 维护 点击查看', 0],
  ['card-msg-item', { date: '今天', des: '维护', bizType: 'BULLETIN' }, '今天 维护 点击查看', 0],
  ['box-btn', { content: '提交', describe: '' }, '提交', 0],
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

test('a title bar reports its taps, and leaves room for the status bar', async () => {
  const { page, run, mount, takeEvents } = await openWidgetPage(browser, fixtures, 'iOS')
  const height = async () => Math.round((await page.locator('header').boundingBox())!.height)
  // 1 unit is half a pixel on this screen
  const at = (x: number, y: number) => page.mouse.click(x / 2, y / 2)

  await mount('nav-header', { title: '标题', righttext: '保存' })
  expect(await height()).toBe(64)
  await at(10, 60)
  await at(720, 60)
  expect(await takeEvents()).toEqual(['onbackclick', 'onrightclick'])

  await mount('consume-header', { left: back })
  await at(15, 84)
  expect(await takeEvents()).toEqual([])
  await at(50, 84)
  await at(620, 84)
  await at(710, 84)
  expect(await takeEvents()).toEqual(['onbackclick', 'onFilter', 'onrightclick'])

  await mount('fly-navheader', { left: back, from: '北京', to: '上海' })
  expect(await height()).toBe(44)
  await run(`phones.widget.navigator.push({ address: 'blank?next' })`)
  await page.getByRole('heading', { name: 'next' }).waitFor()
  await run(`document.querySelector('.page[data-page=widget] header [aria-label] img').click()`)
  expect(await takeEvents()).toEqual(['onbackclick'])
  await page.waitForFunction(() => !document.querySelector('.page[data-page=widget]'))
  await page.close()
})

const tabs = ['one', 'two', 'three'].map((title, index) => ({
  index,
  title,
  src: `blank?${title}`,
  visibility: 'visible',
  selectedImage: 'assets:on.png',
  image: 'assets:off.png',
}))

test('a tab bar opens all its pages and shows one of them', async () => {
  const { page, run, mount, takeEvents } = await openWidgetPage(browser, fixtures, 'iOS')
  const choose = (title: string) => page.locator('nav').getByText(title).click()
  const visible = () =>
    page
      .locator('h1', { hasText: /^(one|two|three)$/ })
      .and(page.locator(':visible'))
      .allTextContents()
  const counts = `phones.widget.channel('topBarClickNum').listen(({ data }) => events.push('count ' + data.number))`

  await mount('top-bar', { tabItems: tabs, selectedIndex: '1', navtitle: '审批' })
  await page.waitForFunction(() => ['one', 'two', 'three'].every((name) => name in window.phones))
  await expect.poll(visible).toEqual(['two'])
  await choose('three')
  await choose('three')
  await expect.poll(visible).toEqual(['three'])
  // The header never covers the page, however often its tab was tapped.
  expect((await page.locator('h1:visible', { hasText: 'three' }).boundingBox())!.y).toBeGreaterThanOrEqual(
    108,
  )
  // These buttons have no pictures here, and take taps all the same.
  for (const button of await page.locator('.back, .actions > *').all()) await button.click()
  const twice = ['tabBar {"index":2}', 'tabBar {"index":2}']
  expect(await takeEvents()).toEqual([...twice, 'onbackclick', 'onsortclick', 'onfilterclick'])

  await run(counts)
  await mount('img-bar', { tabItems: tabs, selectedIndex: 7 })
  expect(await visible()).toEqual([])
  await choose('two')
  await choose('one')
  expect((await takeEvents()).sort()).toEqual([
    'count 1',
    'count 2',
    'tabBar {"index":0}',
    'tabBar {"index":1}',
  ])

  // When another page selects a tab, there is no event.
  await mount('bottom-bar', { tabItems: tabs })
  await expect.poll(visible).toEqual(['one'])
  await run(`phones.one.channel('managerPush').post('managerPush')`)
  await expect.poll(visible).toEqual(['two'])
  await expect.poll(selectedNames(page)).toEqual(['two'])
  const colours = await page
    .getByRole('tab')
    .evaluateAll((all) => all.map((tab) => getComputedStyle(tab).color))
  expect(colours.map((colour) => colour === colours[1])).toEqual([false, true, false])
  await page.emulateMedia({ forcedColors: 'active' })
  const outlines = await page
    .getByRole('tab')
    .evaluateAll((all) => all.map((tab) => getComputedStyle(tab).outlineStyle))
  expect(outlines, 'in high contrast').toEqual(['none', 'solid', 'none'])
  await run(`phones.one.channel('tabbarItemSelect').post('0')`)
  await expect.poll(visible).toEqual(['one'])
  expect(await takeEvents()).toEqual([])
  await page.close()
})

test('sheets open and close by message, and report what was chosen', async () => {
  const { page, run, mount, send, tap, takeEvents, shownText } = await openWidgetPage(browser, fixtures)
  const beside = () => page.mouse.click(180, 780)

  await mount('dialog')
  await send('changeState', { show: true, delete: true, type: 1 })
  await tap('删除')
  await tap('删除')
  await beside()
  expect(await takeEvents()).toEqual(['ondelete {"type":1}', 'ondelete {"type":1}', 'closedialog'])
  await send('showpreview', { show: true, src: back })
  await send('changeState', { show: true })
  expect([await shownText(), await page.locator('img').count()]).toEqual(['拍照 关联发票', 1])
  await tap('拍照')
  expect([await shownText(), await takeEvents()]).toEqual(['', ['openCamera']])
  await send('dialogshow', { show: true })
  await expect.poll(() => page.getByRole('dialog').innerText()).toBe('')

  await mount('dialog-change', {
    current: '￥1800',
    items: [{ label: '机票价', des: '￥900X2', money: '￥1800' }],
  })
  await send('changeState', { show: true })
  await beside()
  await tap('提交')
  expect([await shownText(), await takeEvents()]).toEqual(['', ['onConfirm']])

  await mount('bottom-dialog', { total: 0 })
  await send('changeState', { show: true })
  expect(await shownText()).toContain('￥0')
  await page.mouse.click(180, 100)
  expect([await shownText(), await takeEvents()]).toEqual(['', []])

  await mount('c-dialog')
  await send('changeState', { show: true, from: 'list', retinues: [], itemType: '10' })
  await tap('手工填')
  await page.waitForFunction(() => window.phones.widget!.lastOpened())
  expect(await run(`phones.widget.lastOpened()`)).toBe('components/consume/add-consume')
  expect(await run(`phones.widget.storage.read('retinues')`)).toEqual({ result: 'success', data: '[]' })
  await page.close()
})

test('a long text is cut at its limit, and the mail dialog stays open without a text', async () => {
  const { page, mount, send, tap, takeEvents, shownText } = await openWidgetPage(browser, fixtures)
  const field = page.locator('textarea')

  await mount('email-dialog')
  await send('changeEmailDialogState', { show: true, email: '' })
  await tap('提交')
  expect([await field.count(), await takeEvents()]).toEqual([1, []])
  await send('changeEmailDialogState', { show: true, email: 'a@b.cn' })
  await tap('提交')
  expect([await shownText(), await takeEvents()]).toEqual(['', ['submiteamiladdr {"email":"a@b.cn"}']])

  await mount('dialog-input')
  await send('changeState', { show: true })
  await field.fill('好'.repeat(100))
  expect(await field.inputValue()).toHaveLength(100)
  // A character of two units is cut as a whole.
  await field.fill('好'.repeat(99) + '😀')
  expect(await field.inputValue()).toBe('好'.repeat(99))
  await send('changeState', { show: false })
  await send('changeState', { show: true })
  expect(await field.inputValue()).toHaveLength(99)
  await tap('确认')
  await send('changeState', { show: true })
  await tap('确认')
  expect(await takeEvents()).toEqual([`onmark {"remarks":"${'好'.repeat(99)}"}`, 'onmark {"remarks":""}'])
  await page.close()
})
