// Search boxes, rows, timelines, masks and the bar with counts: attributes and messages in, events out.
import type { Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, serveTrial } from '../browser'
import { openBench } from './widget-bench'

let browser: Browser
let trial: Awaited<ReturnType<typeof serveTrial>>
beforeAll(async () => {
  ;[browser, trial] = await Promise.all([openBrowser(), serveTrial(inject('trial'))])
})
afterAll(() => Promise.all([browser?.close(), trial?.close()]))

test('a search box reports finished keywords only, and is emptied by message without a word', async () => {
  const { page, place, send, heard } = await openBench(browser, trial)
  const field = page.locator('input')
  const clear = page.getByLabel('清除')

  await place('search')
  await send('autoFocusChange', { show: false })
  expect(await field.evaluate((input) => input === document.activeElement)).toBe(false)
  await send('autoFocusChange', { show: true })
  await page.keyboard.type('  ')
  expect([await heard(), await clear.count()]).toEqual([[], 0])
  await page.keyboard.press('Enter')
  await clear.click()
  await field.fill('张三')
  await field.blur()
  await field.fill('')
  await page.keyboard.press('Enter')
  expect(await heard()).toEqual(['onchange "  "', 'onclear', 'onchange "张三"', 'onchange'])
  expect(await clear.count()).toBe(0)

  await field.fill('李四')
  await page.keyboard.press('Enter')
  await heard()
  await send('clearKeyWord', '')
  expect([await field.inputValue(), await clear.count(), await heard()]).toEqual(['', 0, []])
  await page.close()
})

test('dialog and mask report what was pressed, after they have closed', async () => {
  const { page, place, send, tap, heard } = await openBench(browser, trial)
  const dialogs = page.getByRole('dialog')
  const open = { show: true }

  await place('modal-dialog')
  for (const answer of ['确认', '取消']) {
    await send('changeState', open)
    await tap(answer)
    await expect.poll(() => dialogs.count()).toBe(0)
  }
  await send('changeState', open)
  await page.mouse.click(180, 780)
  expect([await dialogs.count(), await heard()]).toEqual([0, ['onConfirmClick', 'onCancelClick']])
  // Without a title it is called by what it asks.
  await place('modal-dialog', { title: '', content: '400-000-0000' })
  await send('changeState', open)
  await page.getByRole('dialog', { name: '400-000-0000' }).getByText('取消').click()
  await heard()

  const dark = page.locator('.overlay')
  await place('wx-mask', { hasoverlay: true })
  await send('changeState', open)
  await send('changeState', { show: false })
  await send('changeState', open)
  expect([await dark.count(), await heard()]).toEqual([1, []])
  await page.getByLabel('关闭').click()
  await send('changeState', open)
  expect([await dark.count(), await heard()]).toEqual([0, ['closedialog {}']])
  await page.close()
})

test('an update that is a must stays on the screen', async () => {
  const { page, run, place } = await openBench(browser, trial)
  await run(`phones.bench.storage.write('flyParams', 'old')`)
  await place('shadow-tip', { showmodal: true, showmodalclose: false, version: '9.9' })
  expect(await page.getByLabel('关闭').count()).toBe(0)
  await page.getByLabel('立即更新').click()
  await page.mouse.click(10, 10)
  expect(await page.getByText('新版本9.9').isVisible()).toBe(true)
  await expect
    .poll(() => run(`phones.bench.storage.read('flyParams')`))
    .toEqual({ result: 'success', data: '' })

  await place('shadow-tip', { showmodal: true, showmodalclose: true })
  await page.getByLabel('关闭').click()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  await page.close()
})

test('flags, sizes given as text, and empty parts', async () => {
  const { page, place, pictures } = await openBench(browser, trial)
  const sizes = (what: string) =>
    page.locator(what).evaluateAll((all) => all.map((one) => [one.clientWidth * 2, one.clientHeight * 2]))

  for (const [attributes, count] of [
    [{ label: '设置' }, 0],
    [{ label: '设置', showback: 'false' }, 0],
    [{ label: '设置', showback: '' }, 1],
    [{ img: 'assets:edit.png', showback: true }, 2],
  ] as const) {
    await place('settings-list', attributes)
    expect.soft([attributes, await pictures()]).toEqual([attributes, count])
  }

  const step = { title: '【提交】', top: 0, bottom: 0, pb: 42 }
  await place('flow-timeline', { citems: [{ ...step, width: '1' }, { ...step, width: 4 }, step] })
  // The second row of a step without texts is as high as its room below.
  expect(await sizes('.details .line')).toEqual([
    [2, 42],
    [4, 42],
    [0, 42],
  ])
  await page.close()
})

test('the bar with counts drops a request that comes while it moves', async () => {
  const { page, place, send, heard } = await openBench(browser, trial)
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  const tabs = [{ title: '消息', haslabel: true, label: 0, labelName: 'news' }, { title: '我的' }]
  await place('tabbar', { tabs })
  const bar = page.locator('nav')
  for (const action of ['minus', 'add', 'add', 'clear'])
    await send('tabbarAccept', { target: 'news', action })
  expect(await bar.innerText()).toMatch(/消息\s+1\s+我的/)
  await bar.getByText('我的').click()
  expect(await heard()).toEqual(['switchPage {"page":1}'])

  const height = async () => Math.round((await bar.boundingBox())!.y)
  // Each answers when its movement has ended.
  await page.evaluate(`Promise.all(['away', 'show'].map((state) => widget().tabbarState({ state })))`)
  expect(await height()).toBe(812)
  await send('tabbarState', { state: 'show' })
  expect(await height()).toBe(812 - 50)
  await page.close()
})
