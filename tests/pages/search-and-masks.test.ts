// Search boxes, rows, timelines, masks and the bar with counts: attributes and messages in, events out.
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

test('a search box reports only finished keywords, and nothing when a message empties it', async () => {
  const { page, mount, send, takeEvents } = await openWidgetPage(browser, fixtures)
  const field = page.locator('input')
  const clear = page.getByLabel('清除')

  await mount('search')
  await send('autoFocusChange', { show: false })
  expect(await field.evaluate((input) => input === document.activeElement)).toBe(false)
  await send('autoFocusChange', { show: true })
  await page.keyboard.type(' 王')
  expect([await takeEvents(), await clear.count()]).toEqual([[], 0])
  await page.keyboard.press('Enter')
  await clear.click()
  await field.fill('张三 。')
  await field.blur()
  await field.fill('')
  await page.keyboard.press('Enter')
  expect(await takeEvents()).toEqual(['onchange "王"', 'onclear', 'onchange "张三"', 'onchange'])
  expect(await clear.count()).toBe(0)

  await field.fill('李四')
  await page.keyboard.press('Enter')
  await takeEvents()
  await send('clearKeyWord', '')
  expect([await field.inputValue(), await clear.count(), await takeEvents()]).toEqual(['', 0, []])
  await page.close()
})

test('a dialog and a mask report which button was pressed, after they have closed', async () => {
  const { page, mount, send, tap, takeEvents } = await openWidgetPage(browser, fixtures)
  const dialogs = page.getByRole('dialog')
  const open = { show: true }

  await mount('modal-dialog')
  for (const button of ['确认', '取消']) {
    await send('changeState', open)
    await tap(button)
    await expect.poll(() => dialogs.count()).toBe(0)
  }
  await send('changeState', open)
  await page.mouse.click(180, 780)
  expect([await dialogs.count(), await takeEvents()]).toEqual([0, ['onConfirmClick', 'onCancelClick']])
  // Without a title its content is its accessible name.
  await mount('modal-dialog', { title: '', content: '400-000-0000' })
  await send('changeState', open)
  await page.getByRole('dialog', { name: '400-000-0000' }).getByText('取消').click()
  await takeEvents()

  const overlay = page.locator('.overlay')
  await mount('wx-mask', { hasoverlay: true })
  await send('changeState', open)
  await send('changeState', { show: false })
  await send('changeState', open)
  expect([await overlay.count(), await takeEvents()]).toEqual([1, []])
  await page.getByLabel('关闭').click()
  await send('changeState', open)
  expect([await overlay.count(), await takeEvents()]).toEqual([0, ['closedialog {}']])
  await page.close()
})

test('a dialog stays open if the user selects its text with the mouse beyond its edge', async () => {
  const { page, mount, send } = await openWidgetPage(browser, fixtures)
  await mount('over-stand-dialog')
  await send('changeReasonState', { show: true, msg: '超出标准', needReason: true })
  const reason = page.locator('textarea')
  await reason.fill('会场附近没有其他酒店')
  const { x, y } = (await reason.boundingBox())!
  await page.mouse.move(x + 90, y + 15)
  await page.mouse.down()
  await page.mouse.move(5, y + 15)
  await page.mouse.up()
  expect(await reason.inputValue()).toBe('会场附近没有其他酒店')
  await page.mouse.click(5, 5)
  await reason.waitFor({ state: 'detached' })
  await page.close()
})

test('a forced update stays on the screen', async () => {
  const { page, run, mount } = await openWidgetPage(browser, fixtures)
  await run(`phones.widget.storage.write('flyParams', 'old')`)
  await mount('shadow-tip', { showmodal: true, showmodalclose: false, version: '9.9' })
  expect(await page.getByLabel('关闭').count()).toBe(0)
  await page.getByLabel('立即更新').click()
  await page.mouse.click(10, 10)
  expect(await page.getByText('新版本9.9').isVisible()).toBe(true)
  await expect
    .poll(() => run(`phones.widget.storage.read('flyParams')`))
    .toEqual({ result: 'success', data: '' })

  await mount('shadow-tip', { showmodal: true, showmodalclose: true })
  await page.getByLabel('关闭').click()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  await page.close()
})

test('flags, sizes as texts, and steps without texts', async () => {
  const { page, mount, countPictures } = await openWidgetPage(browser, fixtures)
  const sizes = (selector: string) =>
    page.locator(selector).evaluateAll((all) => all.map((one) => [one.clientWidth * 2, one.clientHeight * 2]))

  for (const [attributes, count] of [
    [{ label: '设置' }, 0],
    [{ label: '设置', showback: 'false' }, 0],
    [{ label: '设置', showback: '' }, 1],
    [{ img: 'assets:edit.png', showback: true }, 2],
  ] as const) {
    await mount('settings-list', attributes)
    expect.soft([attributes, await countPictures()]).toEqual([attributes, count])
  }

  const step = { title: '【提交】', top: 0, bottom: 0, pb: 42 }
  await mount('flow-timeline', { citems: [{ ...step, width: '1' }, { ...step, width: 4 }, step] })
  // Without texts, the second row of a step is only as high as the space below it.
  expect(await sizes('.details .line')).toEqual([
    [2, 42],
    [4, 42],
    [0, 42],
  ])
  await page.close()
})

test('the bar with counts ignores a message that comes while it moves', async () => {
  const { page, mount, send, takeEvents } = await openWidgetPage(browser, fixtures)
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  const tabs = [{ title: '消息', haslabel: true, label: 0, labelName: 'news' }, { title: '我的' }]
  await mount('tabbar', { tabs })
  const bar = page.locator('nav')
  for (const action of ['minus', 'add', 'add', 'clear'])
    await send('tabbarAccept', { target: 'news', action })
  expect(await bar.innerText()).toMatch(/消息\s+1\s+我的/)
  await bar.getByText('我的').click()
  expect(await takeEvents()).toEqual(['switchPage {"page":1}'])

  const topEdge = async () => Math.round((await bar.boundingBox())!.y)
  // Each call returns when its animation has ended.
  await page.evaluate(`Promise.all(['away', 'show'].map((state) => widget().tabbarState({ state })))`)
  expect(await topEdge()).toBe(812)
  await send('tabbarState', { state: 'show' })
  expect(await topEdge()).toBe(812 - 50)
  await page.close()
})
