// The common widgets as pages use them: attributes and messages in, events out.
import type { Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, serveTrial } from '../browser'
import { marked } from '../user'
import { openBench } from './widget-bench'

let browser: Browser
let trial: Awaited<ReturnType<typeof serveTrial>>
beforeAll(async () => {
  ;[browser, trial] = await Promise.all([openBrowser(), serveTrial(inject('trial'))])
})
afterAll(() => Promise.all([browser?.close(), trial?.close()]))

const back = 'assets:top-back.png'
const loan = { item1: '报销', item2: '￥5', item3: '处理中', item4: '06-12' }

// A bare attribute sets a flag; the text "false" clears it.
const drawn: [tag: string, attributes: object, text: string, pictures: number][] = [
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
test('attributes decide what is drawn', async () => {
  const { page, place, shown, pictures } = await openBench(browser, trial)
  for (const [tag, attributes, text, count] of drawn) {
    await place('box-btn')
    await place(tag, attributes)
    expect.soft([tag, attributes, await shown(), await pictures()]).toEqual([tag, attributes, text, count])
  }
  await page.close()
})

test('a title bar reports its taps, and leaves room for the status strip', async () => {
  const { page, run, place, heard } = await openBench(browser, trial, 'iOS')
  const height = async () => Math.round((await page.locator('header').boundingBox())!.height)
  // 1 unit is half a pixel on this screen
  const at = (x: number, y: number) => page.mouse.click(x / 2, y / 2)

  await place('nav-header', { title: '标题', righttext: '保存' })
  expect(await height()).toBe(64)
  await at(10, 60)
  await at(720, 60)
  expect(await heard()).toEqual(['onbackclick', 'onrightclick'])

  await place('consume-header', { left: back })
  await at(15, 84)
  expect(await heard()).toEqual([])
  await at(50, 84)
  await at(620, 84)
  await at(710, 84)
  expect(await heard()).toEqual(['onbackclick', 'onFilter', 'onrightclick'])

  await place('fly-navheader', { left: back, from: '北京', to: '上海' })
  expect(await height()).toBe(44)
  await run(`phones.bench.navigator.push({ address: 'puppet?next' })`)
  await page.getByRole('heading', { name: 'next' }).waitFor()
  await run(`document.querySelector('.page[data-page=bench] header [aria-label] img').click()`)
  expect(await heard()).toEqual(['onbackclick'])
  await page.waitForFunction(() => !document.querySelector('.page[data-page=bench]'))
  await page.close()
})

const tabs = ['one', 'two', 'three'].map((title, index) => ({
  index,
  title,
  src: `puppet?${title}`,
  visibility: 'visible',
  selectedImage: 'assets:on.png',
  image: 'assets:off.png',
}))

test('a tab host starts all of its pages and shows one of them', async () => {
  const { page, run, place, heard } = await openBench(browser, trial, 'iOS')
  const choose = (title: string) => page.locator('nav').getByText(title).click()
  const visible = () =>
    page
      .locator('h1', { hasText: /^(one|two|three)$/ })
      .and(page.locator(':visible'))
      .allTextContents()
  const counts = `phones.bench.channel('topBarClickNum').listen(({ data }) => heard.push('count ' + data.number))`

  await place('top-bar', { tabItems: tabs, selectedIndex: '1', navtitle: '审批' })
  await page.waitForFunction(() => ['one', 'two', 'three'].every((name) => name in window.phones))
  await expect.poll(visible).toEqual(['two'])
  await choose('three')
  await choose('three')
  await expect.poll(visible).toEqual(['three'])
  // Never under the head, however often a tab was tapped.
  expect((await page.locator('h1:visible', { hasText: 'three' }).boundingBox())!.y).toBeGreaterThanOrEqual(
    108,
  )
  // Their pictures are missing: the places take taps all the same.
  for (const place of await page.locator('.back, .actions > *').all()) await place.click()
  const twice = ['tabBar {"index":2}', 'tabBar {"index":2}']
  expect(await heard()).toEqual([...twice, 'onbackclick', 'onsortclick', 'onfilterclick'])

  await run(counts)
  await place('img-bar', { tabItems: tabs, selectedIndex: 7 })
  expect(await visible()).toEqual([])
  await choose('two')
  await choose('one')
  expect((await heard()).sort()).toEqual(['count 1', 'count 2', 'tabBar {"index":0}', 'tabBar {"index":1}'])

  // Other pages choose a tab without an event.
  await place('bottom-bar', { tabItems: tabs })
  await expect.poll(visible).toEqual(['one'])
  await run(`phones.one.channel('managerPush').post('managerPush')`)
  await expect.poll(visible).toEqual(['two'])
  await expect.poll(marked(page)).toEqual(['two'])
  const colours = await page
    .getByRole('tab')
    .evaluateAll((all) => all.map((tab) => getComputedStyle(tab).color))
  expect(colours.map((colour) => colour === colours[1])).toEqual([false, true, false])
  await run(`phones.one.channel('tabbarItemSelect').post('0')`)
  await expect.poll(visible).toEqual(['one'])
  expect(await heard()).toEqual([])
  await page.close()
})

test('sheets open and close by message, and report what was chosen', async () => {
  const { page, run, place, send, tap, heard, shown } = await openBench(browser, trial)
  const beside = () => page.mouse.click(180, 780)

  await place('dialog')
  await send('changeState', { show: true, delete: true, type: 1 })
  await tap('删除')
  await tap('删除')
  await beside()
  expect(await heard()).toEqual(['ondelete {"type":1}', 'ondelete {"type":1}', 'closedialog'])
  await send('showpreview', { show: true, src: back })
  await send('changeState', { show: true })
  expect([await shown(), await page.locator('img').count()]).toEqual(['拍照 关联发票', 1])
  await tap('拍照')
  expect([await shown(), await heard()]).toEqual(['', ['openCamera']])
  await send('dialogshow', { show: true })
  await expect.poll(() => page.getByRole('dialog').innerText()).toBe('')

  await place('dialog-change', {
    current: '￥1800',
    items: [{ label: '机票价', des: '￥900X2', money: '￥1800' }],
  })
  await send('changeState', { show: true })
  await beside()
  await tap('提交')
  expect([await shown(), await heard()]).toEqual(['', ['onConfirm']])

  await place('bottom-dialog', { total: 0 })
  await send('changeState', { show: true })
  expect(await shown()).toContain('￥0')
  await page.mouse.click(180, 100)
  expect([await shown(), await heard()]).toEqual(['', []])

  await place('c-dialog')
  await send('changeState', { show: true, from: 'list', retinues: [], itemType: '10' })
  await tap('手工填')
  await page.waitForFunction(() => window.phones.bench!.lastOpened())
  expect(await run(`phones.bench.lastOpened()`)).toBe('components/consume/add-consume')
  expect(await run(`phones.bench.storage.read('retinues')`)).toEqual({ result: 'success', data: '[]' })
  await page.close()
})

test('typed texts keep to their length, and empty ones to their dialog', async () => {
  const { page, place, send, tap, heard, shown } = await openBench(browser, trial)
  const field = page.locator('textarea')

  await place('email-dialog')
  await send('changeEmailDialogState', { show: true, email: '' })
  await tap('提交')
  expect([await field.count(), await heard()]).toEqual([1, []])
  await send('changeEmailDialogState', { show: true, email: 'a@b.cn' })
  await tap('提交')
  expect([await shown(), await heard()]).toEqual(['', ['submiteamiladdr {"email":"a@b.cn"}']])

  await place('dialog-input')
  await send('changeState', { show: true })
  await field.fill('好'.repeat(100))
  expect(await field.inputValue()).toHaveLength(100)
  // No half of a character that takes two units stays at the cut.
  await field.fill('好'.repeat(99) + '😀')
  expect(await field.inputValue()).toBe('好'.repeat(99))
  await send('changeState', { show: false })
  await send('changeState', { show: true })
  expect(await field.inputValue()).toHaveLength(99)
  await tap('确认')
  await send('changeState', { show: true })
  await tap('确认')
  expect(await heard()).toEqual([`onmark {"remarks":"${'好'.repeat(99)}"}`, 'onmark {"remarks":""}'])
  await page.close()
})
