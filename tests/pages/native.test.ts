// Boxes, the busy state and calls to native functions, mostly when something goes wrong or the user cancels.
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Browser, Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test } from 'vitest'
import { animatedPhone, openBrowser, serveFixtures } from '../browser'
import { press } from '../user'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
let page: Page
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))
beforeEach(async () => {
  page = await browser.newPage(animatedPhone)
  await page.goto(fixtures.address)
  await waitForPhone('login-mv')
  await page.evaluate(`phones['login-mv'].navigator.push({ address: 'components/main/main-mv' })`)
  await waitForPhone('main-mv')
  await open('a')
})
afterEach(() => page.close())

async function open(name: string): Promise<void> {
  await page.evaluate(`events.length = 0; phones['main-mv'].navigator.push({ address: 'blank?${name}' })`)
  await page.waitForFunction(`events.includes('${name} appears')`)
  // A page takes no taps while it opens.
  await page.locator('.enter').first().waitFor({ state: 'detached' })
}
const waitForPhone = (name: string) => page.waitForFunction(`'${name}' in phones`)
/** Opens the phone's keyboard as Safari does: the window keeps its size, and only the visual viewport gets lower. */
const openKeyboard = (visibleHeight: number) =>
  page.evaluate(`
    Object.defineProperty(visualViewport, 'height', { value: ${visibleHeight}, configurable: true })
    visualViewport.dispatchEvent(new Event('resize'))`)
const bottomOf = async (button: string) => {
  const { y, height } = (await page.getByRole('button', { name: button }).boundingBox())!
  return y + height
}
const cancelled = { result: 'cancel' }
const back = () => page.keyboard.press('Escape')
const wheel = (label: string) => page.getByRole('listbox', { name: label })
const chosen = (label: string) => wheel(label).getByRole('option', { selected: true }).innerText()

/** A picture of a QR code with the text "01,10,␀,2024␀". */
const code =
  'iVBORw0KGgoAAAANSUhEUgAAADIAAAAyCAYAAAAeP4ixAAAAAklEQVR4AewaftIAAAG/SURBVN3BQVIsORTAQMlR97+yhrdzEEVT9IdZONM+cIDFIRaHWBzi4hOVd1TsVHYVQ2VUDJV3VOwWh7j4QsUTKq9U7CruVDyhcmdxiItvqNypuKOyU9lVvKJyp+KVxSEu/kjF/2lxiMUfUVH5TEXlty0OcfGNindU7FRGxSsV71gc4uILKr9BZVQMlVGxU/kXi0PYB36Ryp2Kv7Q4xMUnKqNiqDxRMSqGyqgYKqNip/JExSuLQ9gHbqjsKnYqo2KojIqhsqsYKk9UDJU7FbvFIS4eUhkVo2Ko7FRGxSsVO5VRMVR2Fa8sDnHxhYqdylDZVQyV31QxVJ5YHOLiGyqjYqjsVEbFTmVXsVN5ouKJxSEuvlGxq3hFZVQMlTsVO5WdyqgYKruK3eIQF5+ovKNiVPyEyp2KoTIqXlkc4uILFU+o7FR2Fa9UDJVXVEbFncUhLr6hcqfiCZU7KruKobKrGCpDZVTsFoe4+GMVQ2VU3FHZVQyVUfHK4hAXf6RiqIyKoTIq7lQMlZ9YHOLiGxU/UTFURsWu4omKofLE4hAXX1B5h8qoGCqjYqg8oTIqhsqouLM4hH3gAItDLA6xOMR/ohX9b4wH9WUAAAAASUVORK5CYII='

interface Case {
  title: string
  /** a call to the phone of the page */
  call: string
  /** does what the user does meanwhile */
  user: () => Promise<unknown>
  /** what the call returns */
  result: unknown
}

const cases: Case[] = [
  {
    title: 'a question returns the label of the pressed button',
    call: `confirm({ message: '?', ok: '继续下单', cancel: '再想想' })`,
    user: () => press(page, '继续下单'),
    result: '继续下单',
  },
  {
    title: 'a question returns no label if the user goes back',
    call: `confirm({ message: '?', ok: '继续下单', cancel: '再想想' })`,
    user: back,
    result: '',
  },
  {
    title: 'a message with one button stays until the button is pressed',
    call: `native.dialog.confirmDialog('提示', '请重新登录', '好的').then(() => 'pressed')`,
    user: async () => {
      await back()
      await press(page, '好的')
    },
    result: 'pressed',
  },
  {
    title: 'a picker reports that the user has cancelled it',
    call: 'pick({ items: ["甲"] })',
    user: back,
    result: cancelled,
  },
  {
    title: 'a picker without entries opens, and can only be cancelled',
    call: 'pick({ items: [] })',
    user: () => press(page, '确定'),
    result: cancelled,
  },
  {
    title: 'a day that the new month lacks becomes its last day',
    call: `pickDate({ value: '2027-01-31' })`,
    user: async () => {
      await wheel('月').press('ArrowDown')
      await expect.poll(() => chosen('日')).toBe('28日')
      await press(page, '确定')
    },
    result: { result: 'success', data: '2027-02-28' },
  },
  {
    title: 'scrolling by a screen reader or a resized window chooses nothing; typing does',
    call: `pickDate({ value: '2027-01-15' })`,
    user: async () => {
      // A trackpad that moves sideways scrolls nothing.
      await wheel('年').hover()
      await page.mouse.wheel(50, 0)
      await page.waitForTimeout(500)
      await wheel('年').evaluate((years) => years.firstElementChild!.scrollIntoView())
      const isBack = async () => (await wheel('年').evaluate((years) => years.scrollTop)) > 0
      await expect.poll(isBack).toBe(true)
      expect(await chosen('年')).toBe('2027年')
      await wheel('日').pressSequentially('23')
      await press(page, '确定')
    },
    result: { result: 'success', data: '2027-01-23' },
  },
  {
    title: 'a double tap on a row turns the column once',
    call: `pickDate({ value: '2027-01-15' })`,
    user: async () => {
      await wheel('年').getByText('2029年').dblclick({ delay: 50 })
      await press(page, '确定')
    },
    result: { result: 'success', data: '2029-01-15' },
  },
  {
    title: 'a finger chooses its day, although another month changes the rows under it',
    call: `pickDate({ value: '2027-01-22' })`,
    user: async () => {
      await wheel('日').dispatchEvent('touchstart')
      await wheel('月').press('ArrowDown')
      await expect.poll(() => wheel('日').locator('li').count()).toBe(28)
      await wheel('日').evaluate((days) => (days.scrollTop = days.firstElementChild!.clientHeight * 18))
      await expect.poll(() => chosen('日')).toBe('19日')
      await wheel('日').dispatchEvent('touchend')
      await press(page, '确定')
    },
    result: { result: 'success', data: '2027-02-19' },
  },
  {
    title: 'no day before `min` can be chosen',
    call: `pickDate({ value: '2026-12-31', min: '2027-03-15' })`,
    user: () => press(page, '确定'),
    result: { result: 'success', data: '2027-03-15' },
  },
  {
    title: 'an opinion may stay empty',
    call: 'native.dialog.confirm()',
    user: () => press(page, '确定'),
    result: { result: 'success', msg: '' },
  },
  {
    title:
      'an opinion continues the given text up to its limit, below a question without invisible characters',
    call: `native.dialog.confirm({ title: '同意', message: '陈思远\\u202E的差旅申请', msg: '可以', limit: 4 })`,
    user: async () => {
      await page.getByText('陈思远的差旅申请').waitFor()
      await page.keyboard.type('abc')
      await page.getByText('4/4').waitFor()
      await press(page, '确定')
    },
    result: { result: 'success', msg: '可以ab' },
  },
  {
    title: 'in a low window, an approver sees the applicant and the amount, and both buttons',
    call: `native.dialog.confirm({ title: '同意', message: '阿卜杜热合曼·买买提艾力的借款 ￥9,999,999.99', limit: 200 })`,
    user: async () => {
      await page.setViewportSize({ width: 430, height: 300 })
      const hiddenHeight = () =>
        page.getByText('￥9,999,999.99').evaluate((text) => text.scrollHeight - text.clientHeight)
      await expect.poll(hiddenHeight).toBe(0)
      expect(await bottomOf('确定')).toBeLessThan(300)
      await press(page, '取消')
    },
    result: cancelled,
  },
  {
    title: 'the keyboard covers no button below an opinion',
    call: 'native.dialog.confirm({ limit: 200 })',
    user: async () => {
      await openKeyboard(380)
      await expect.poll(() => bottomOf('取消')).toBeLessThan(380)
      await press(page, '取消')
    },
    result: cancelled,
  },
  {
    title: 'the keyboard covers nothing of the box for the payment password',
    call: `native.pay.pay('付款', '￥8.50')`,
    user: async () => {
      await openKeyboard(290)
      await expect.poll(() => bottomOf('忘记密码')).toBeLessThan(290)
      await press(page, '忘记密码')
    },
    result: { result: 'forget' },
  },
  {
    title: 'a calendar reports that the user has cancelled it',
    call: `native.calendarModule.showDoubleSelectCalendar('', '请选择')`,
    user: back,
    result: cancelled,
  },
  {
    title: 'a payment password may contain any characters, and is neither logged nor stored',
    call: `native.pay.pay('付款', '￥8.50')`,
    user: async () => {
      await page.keyboard.type('a中 1#Z')
      expect(await page.evaluate(`JSON.stringify([phone.sim.calls, { ...localStorage }])`)).not.toContain(
        'a中',
      )
    },
    result: { result: 'success', psd: 'a中 1#Z' },
  },
  {
    title: 'a scanned text keeps all characters, also unprintable ones',
    call: 'native.scan.scan()',
    user: async () => {
      const chooser = page.waitForEvent('filechooser')
      await press(page, '从相册选择')
      const picture = { name: 'code.png', mimeType: 'image/png', buffer: Buffer.from(code, 'base64') }
      await (await chooser).setFiles(picture)
    },
    result: { result: 'success', from: 'qrcode', data: '01,10,\0,2024\0' },
  },
  {
    title: 'only the first number of a text is dialled',
    call: `native.activity.connect([
      '010-65001231、010-65005678', '010-65001232 13800001005', '010-65001233转801', '+86 (10) 6500 1234',
      '0086-（10）-65001235', '400-820-8826(24小时)',
    ])`,
    user: async () => {
      const links = page.getByRole('link')
      expect(await links.evaluateAll((all) => all.map((link) => link.getAttribute('href')))).toEqual([
        'tel:010-65001231',
        'tel:010-65001232',
        'tel:010-65001233',
        'tel:+86 10 6500 1234',
        'tel:0086-10-65001235',
        'tel:400-820-8826',
      ])
      await back()
    },
    result: undefined,
  },
]

test.for(cases)('$title', async ({ call, user, result }) => {
  await page.evaluate(`void (async () => { window.result = { value: await phones.a.${call} } })()`)
  await page.locator('.box > *').waitFor()
  await user()
  await page.waitForFunction('window.result')
  expect(await page.evaluate('result.value')).toEqual(result)
  await expect.poll(() => page.locator('.box').count()).toBe(0)
})

test('the typed characters of a payment password are visible in high contrast', async () => {
  await page.emulateMedia({ forcedColors: 'active', reducedMotion: 'reduce' })
  await page.evaluate(`void phones.a.native.pay.pay('付款', '￥8.50')`)
  const third = page.locator('.password-box i').nth(2)
  const empty = await third.screenshot()
  await page.keyboard.type('abc')
  expect(empty.equals(await third.screenshot())).toBe(false)
})

test('a calendar offers the days from today to the given last one, and keeps the font of the pages', async () => {
  const font = () => page.evaluate('getComputedStyle(document.body).font')
  const first = await font()
  await page.clock.setFixedTime('2027-03-15T10:00:00+08:00')
  await page.evaluate(`events.length = 0
    void phones.a.native.calendarModule.showCalendarWithDate('2027-03-20').then(({ data }) => events.push(data))`)
  for (const day of ['14', '21', '20']) await page.locator('.van-calendar__day', { hasText: day }).click()
  await expect.poll(() => page.evaluate('events')).toEqual(['2027-03-20'])
  expect(await font()).toBe(first)
})

test.for<[width: number, height: number]>([
  [320, 568],
  [393, 700],
])(
  'a calendar shows its last month on a screen of %i × %i, also after the screen gets lower',
  async ([width, height]) => {
    const days = page.locator('.van-calendar__body')
    const lastDay = page.getByRole('gridcell', { name: '12月31日星期五' })
    await page.clock.setFixedTime('2027-01-31T10:00:00+08:00')
    await page.setViewportSize({ width, height })
    await page.evaluate(
      `void phones.a.native.calendarModule.showCalendarWithDate('2027-12-31', '2027-12-31')`,
    )
    await lastDay.waitFor()
    await page.setViewportSize({ width, height: 500 })
    // Scroll until the day appears: after the resize, the calendar scrolls to the selected day first.
    for (const [day, end] of [
      [page.getByRole('gridcell', { name: '今天' }), 0],
      [lastDay, 1],
    ] as const)
      await expect
        .poll(async () => {
          await days.evaluate((list, part) => (list.scrollTop = part * list.scrollHeight), end)
          return day.isVisible()
        })
        .toBe(true)
  },
)

test('a calendar can be used with keys and a screen reader, and notices when the day changes', async () => {
  await page.clock.setFixedTime('2027-03-15T23:59:00+08:00')
  await page.evaluate(`events.length = 0
    void phones.a.native.calendarModule.showSingleSelectCalendar('').then(({ data }) => events.push(data))`)
  const day = (name: string) => page.getByRole('gridcell', { name, exact: true })
  await day('3月14日星期日，不可选').waitFor()
  await expect.poll(() => page.evaluate('document.activeElement.ariaLabel')).toBe('3月15日星期一，今天')
  await page.clock.setFixedTime('2027-03-16T00:01:00+08:00')
  await page.keyboard.press('Enter')
  await day('3月15日星期一，不可选').waitFor()
  await day('3月16日星期二，今天').focus()
  for (const key of ['ArrowDown', 'ArrowRight', 'Enter']) await page.keyboard.press(key)
  await expect.poll(() => page.evaluate('events')).toEqual(['2027-03-24'])
})

test('a calendar can be cancelled while its days still scroll', async () => {
  await page.evaluate(`void phones.a.native.calendarModule.showCalendarWithDate('')`)
  await page.locator('.van-calendar__body').evaluate((days) => {
    days.scrollTop += 300
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
  })
  await expect.poll(() => page.locator('.box').count()).toBe(0)
  expect(await page.locator('.toasts p').allTextContents()).toEqual([])
})

const stack = () =>
  page.evaluate(`[...document.querySelectorAll('.sheet')].map((one) => one.innerText.trim())`)
const countBusyMarks = () => page.locator('.busy').count()

test('toasts are shown above the keyboard', async () => {
  await page.evaluate(`phones.a.toast('请输入密码', 60)`)
  const bottom = async () => {
    const { y, height } = (await page.locator('.toasts p').first().boundingBox())!
    return y + height
  }
  expect(await bottom()).toBeGreaterThan(600)
  await openKeyboard(480)
  await expect.poll(bottom).toBeLessThan(480)
  expect(await bottom()).toBeGreaterThan(400)
})

test('a long toast stays until it can be read', async () => {
  await page.clock.install()
  const long = '上次提交结果未知，请在“我的申请”中查看（本次未成功：房价已变动）'
  await page.evaluate(`phones.a.toast('保存成功'); phones.a.toast('${long}')`)
  await page.clock.runFor(2500)
  await expect.poll(() => page.locator('.toasts p').allTextContents()).toEqual([long])
  await page.evaluate(`phones.a.toast('at Server.run '.repeat(99))`)
  await page.clock.runFor(10_000)
  await expect.poll(() => page.locator('.toasts p').allTextContents()).toEqual([])
})

test('a toast stays until the user has come back from another app', async () => {
  const setHidden = (hidden: boolean) =>
    page.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
  await page.clock.install()
  await page.evaluate(`phones.a.toast('保存成功')`)
  await page.clock.runFor(1500)
  await setHidden(true)
  await page.evaluate(`phones.a.toast('支付密码错误')`)
  await page.clock.runFor(60_000)
  await setHidden(false)
  await page.clock.runFor(1500)
  expect(await page.locator('.toasts p').allTextContents()).toEqual(['保存成功', '支付密码错误'])
  await page.clock.runFor(1000)
  await expect.poll(() => page.locator('.toasts p').allTextContents()).toEqual([])
})

test('going back closes a box before its page; a page closes its boxes with it, but not its toasts', async () => {
  await page.focus('[data-page=blank] h1')
  await open('b')
  await page.evaluate(
    `events.length = 0; void phones.b.confirm({ message: '删除吗' }).then((label) => events.push(label))`,
  )
  await page.getByText('删除吗').click()
  await page.goBack()
  await expect.poll(() => page.evaluate('events')).toEqual([''])
  await page.goForward()
  expect(await stack()).toContain('b')

  await page.evaluate(`
    phones.b.toast('保存成功', 60)
    phones.b.toast('保存成功', 60)
    phones.b.toast('')
    void phones.b.pick({ items: ['甲'] }).then(({ result }) => events.push(result))`)
  await page.getByText('甲').waitFor()
  await page.evaluate(`phones.b.navigator.pop()`)
  await expect
    .poll(() => page.evaluate('events.filter((event) => !event.includes(" "))'))
    .toEqual(['', 'cancel'])
  expect(await page.locator('.toasts p').allTextContents()).toEqual(['保存成功'])
  await expect
    .poll(() => page.evaluate('document.activeElement.innerText'), {
      message: 'the focus is where it was',
    })
    .toBe('a')

  const late = `phones.b.confirm({ message: '太晚了', cancel: '关' })`
  expect(await page.evaluate(late)).toBe('')
  expect(await page.getByText('太晚了').count()).toBe(0)
})

test('the focus returns after a question, a pending request and the message about its outcome', async () => {
  await page.focus('[data-page=blank] h1')
  await page.evaluate(
    `void phones.a.confirm({ message: '提交吗' }).then(() => phones.a.native.progress.progress({ msg: '请稍候' }))`,
  )
  await press(page, '确定')
  const focused = () => page.evaluate('document.activeElement.tagName')
  await expect.poll(focused, { message: 'nothing is typed meanwhile' }).toBe('BODY')
  await page.evaluate(`phones.a.native.progress.dismiss(); void phones.a.alert({ message: '提交失败' })`)
  await press(page, '确定')
  await expect.poll(focused).toBe('H1')
})

test('both Back buttons leave a page that only loads, unless it is busy with something else too', async () => {
  for (const leave of [back, () => page.getByRole('button', { name: '返回' }).click()]) {
    await open('b')
    await page.evaluate(`
      phones.b.native.progress.progress({ msg: '提交中' })
      phones.b.markBusy('loading', '加载中')`)
    await back()
    expect(await stack()).toContain('b')
    await page.evaluate('phones.b.native.progress.dismiss()')
    await leave()
    await expect.poll(stack).not.toContain('b')
    await expect.poll(countBusyMarks).toBe(0)
  }
})

test('the phone is busy from the call on, until the visible page ends this or closes', async () => {
  await open('b')
  const taps = await page.evaluate(`(() => {
    const title = [...document.querySelectorAll('h1')].at(-1)
    let taps = 0
    title.addEventListener('click', () => taps++)
    title.click()
    phones.b.native.progress.progress({ msg: '正在支付' })
    title.click()
    return taps
  })()`)
  expect(taps).toBe(1)
  await page.evaluate(`
    phones.b.native.progress.progress({ msg: '请稍候' })
    phones.a.native.progress.progress({ msg: '' })`)
  expect(await countBusyMarks()).toBe(1)
  await back()
  expect(await stack(), 'a busy page stays open').toContain('b')
  await page.evaluate(`phones.b.native.progress.dismiss()`)
  expect(await countBusyMarks(), 'a covered page blocks nothing').toBe(0)
  await back()
  await expect.poll(countBusyMarks).toBe(1)
  await page.evaluate('phones.a.navigator.pop(); phones.a.native.progress.progress({ msg: "late" })')
  await expect.poll(countBusyMarks).toBe(0)
})

test("pages wait only once for a location that the browser doesn't return", async () => {
  const locate = () => page.evaluate(`phones.a.native.activity.getLoc()`)
  await page.evaluate(`
    window.sendPosition = undefined
    navigator.geolocation.getCurrentPosition = (receive) => (sendPosition = receive)`)
  await page.clock.install()
  const first = locate()
  await page.waitForFunction('window.sendPosition')
  await page.clock.runFor(3000)
  expect(await first).toEqual({})
  expect(await locate(), 'at once, since the clock stands still').toEqual({})
  await page.evaluate(`sendPosition({ coords: { latitude: 31.2, longitude: 121.5 } })
    navigator.geolocation.getCurrentPosition = (receive) => receive({ coords: { latitude: 31.2, longitude: 121.5 } })`)
  expect(await locate()).toMatchObject({ city: '上海市' })
})

test('a browser that reports to be offline sends all the same, if its server responds', async () => {
  const isSent = () =>
    page.evaluate(`Promise.all([
      phones.a.native.network.isNetworkAvailable(),
      phones.a.http({ method: 'POST', address: 'http://server.invalid/', body: 'a form' }).then(({ status }) => status),
    ])`)
  const offline = `Object.defineProperty(navigator, 'onLine', { configurable: true, value: false })`
  await page.evaluate(offline)
  expect(await isSent(), 'sent, but without a response').toEqual(['true', -1])
  await page.context().setOffline(true)
  // A browser may let one more request through at either change.
  await expect.poll(isSent, { message: 'nothing leaves the phone' }).toEqual(['false', 0])
  await page.context().setOffline(false)
  await page.evaluate(offline)
  await expect.poll(isSent, { message: 'the connection is back' }).toEqual(['true', -1])
  await page.evaluate('phone.sim.set({ online: false })')
  expect(await isSent()).toEqual(['false', 0])
})

test('a request with the session token isn’t redirected to another server', async () => {
  await page.route('**/moved', (route) =>
    route.fulfill({ status: 307, headers: { location: fixtures.address } }),
  )
  const send = (headers: object) =>
    page.evaluate(`phones.a.http({ method: 'GET', address: location.origin + '/moved', ...${JSON.stringify(headers)} })
      .then(({ status }) => status)`)
  expect(await send({ headers: { 'x-auth-token': 'secret' } })).toBe(-1)
  expect(await send({})).toBe(200)
})

test('an upload is aborted when it makes no progress, and not because it takes long', async () => {
  const server = createServer((request, response) => {
    const headers = { 'access-control-allow-origin': '*' }
    if (request.method === 'OPTIONS') response.writeHead(204, headers).end()
    else if (request.url === '/silent') request.resume()
    else request.resume().on('end', () => response.writeHead(200, headers).end('arrived'))
  }).listen(0, '127.0.0.1')
  await new Promise((listening) => server.once('listening', listening))
  const { port } = server.address() as AddressInfo
  const devtools = await page.context().newCDPSession(page)
  const uploadThroughput = 100_000
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput,
  })
  const send = (path: string, size: number, timeout: number) =>
    page.evaluate(`(() => {
      const body = new FormData()
      body.append('file', new Blob([new Uint8Array(${size})]))
      return phones.a.http({ method: 'POST', address: 'http://127.0.0.1:${port}${path}', body, timeout: ${timeout} })
    })()`)
  try {
    expect(await send('/', 5 * uploadThroughput, 2500)).toEqual({ status: 200, ok: true, body: 'arrived' })
    expect(await send('/silent', 1, 500)).toEqual({ status: -1, ok: false, body: '' })
  } finally {
    server.close()
    server.closeAllConnections()
  }
})

test("pictures are uploaded one by one, and a retry sends only those that haven't arrived", async () => {
  /** The responses of the file service, in turn: "" for success, "lost", an HTTP status, or an error message. */
  let responses: (string | number)[] = []
  const sent: string[] = []
  await page.route('**/upload', async (route) => {
    const name = /filename="(\w)/.exec(route.request().postData() ?? '')?.[1] ?? ''
    sent.push(name)
    const response = responses.shift()
    if (response === 'lost') await route.abort()
    else if (typeof response === 'number') await route.fulfill({ status: response })
    else if (response) await route.fulfill({ json: { retCode: '400', retMsg: response } })
    else await route.fulfill({ json: { retCode: '200', data: [{ fileKey: name }] } })
  })
  const upload = async (...next: (string | number)[]) => {
    responses = next
    sent.length = 0
    const chooser = page.waitForEvent('filechooser')
    await page.evaluate(`window.result = undefined
      void phones.a.native.fileChooser.upload(location.origin + '/upload', 'secret', 'u').then((value) => (result = value))`)
    const pictures = ['a', 'b', 'c'].map((name) => ({
      name: `${name}.png`,
      mimeType: 'image/png',
      buffer: Buffer.from(name),
    }))
    await (await chooser).setFiles(pictures)
  }
  const result = async () => {
    await page.waitForFunction('window.result')
    return page.evaluate('result')
  }
  const keys = (...names: string[]) => JSON.stringify(names.map((fileKey) => ({ fileKey })))

  await upload('', 'lost', 502, '', '只能上传图片')
  await page.getByText('还有2张图片未上传，是否重试？').waitFor()
  for (const _ of ['lost', 502]) await press(page, '重试')
  expect(await result()).toEqual({ result: 'success', data: keys('a', 'b'), retMsg: '只能上传图片' })
  expect(sent.join('')).toBe('abbbc')

  await upload('', '', 'lost')
  await press(page, '取消')
  expect(await result()).toEqual({ result: 'success', data: keys('a', 'b') })

  await upload(413, '', '')
  expect(await result(), 'a proxy allows only small files').toEqual({
    result: 'success',
    data: keys('b', 'c'),
    retMsg: '图片过大，无法上传',
  })

  await upload('', 401)
  expect(await result(), 'without asking whether to try again').toEqual({ result: 'failed', retCode: '401' })
  await expect.poll(countBusyMarks).toBe(0)
})

test("an upload skips a picture that can't be read, and converts one that the server wouldn't accept", async () => {
  const folder = await mkdtemp(join(tmpdir(), 'pictures-'))
  const files = ['first', 'lost', 'last'].map((name) => join(folder, `${name}.svg`))
  for (const file of files)
    await writeFile(file, '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"></svg>')
  const sent: (string | undefined)[] = []
  await page.route('**/upload', async (route) => {
    await rm(files[1]!, { force: true })
    sent.push(/filename="([^"]+)/.exec(route.request().postData() ?? '')?.[1])
    await route.fulfill({ json: { retCode: '200', data: [{}] } })
  })
  const chooser = page.waitForEvent('filechooser')
  const result = page.evaluate(
    `phones.a.native.fileChooser.upload(location.origin + '/upload', 'secret', 'u')`,
  )
  await (await chooser).setFiles(files)
  expect(await result).toMatchObject({ data: '[{},{}]', retMsg: expect.stringContaining('无法读取图片') })
  expect(sent).toEqual(['first.jpg', 'last.jpg'])
  await rm(folder, { recursive: true })
})

test('a picture is shown on white, as wide as the screen, and scrolls if it is long', async () => {
  const show = (height: number, content = '') =>
    page.evaluate(`phones.a.native.activity.openImageDetail('data:image/svg+xml,' + encodeURIComponent(
      '<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="${height}">${content}</svg>'))`)
  const picture = page.locator('.box img')
  const clip = { x: 100, y: 300, width: 1, height: 1 }

  await show(1000, '<rect width="1000" height="1000" fill="#fff"/>')
  await expect.poll(async () => (await picture.boundingBox())?.height).toBe(375)
  const white = await page.screenshot({ clip, animations: 'disabled' })
  await picture.click()
  await picture.waitFor({ state: 'detached' })

  await show(20_000)
  await expect.poll(() => picture.boundingBox()).toEqual({ x: 0, y: 0, width: 375, height: 7500 })
  expect(await page.screenshot({ clip, animations: 'disabled' })).toEqual(white)
  await page.mouse.move(180, 400)
  await page.mouse.wheel(0, 9000)
  await expect.poll(async () => (await picture.boundingBox())?.y).toBe(812 - 7500)
})

test('the picture of a page is the same wherever the user has scrolled', async () => {
  await page.evaluate(`phones.a.navigator.push({ address: 'rows?count=12' })`)
  await page.getByText('T12').waitFor()
  await page.locator('.enter').first().waitFor({ state: 'detached' })
  await page.waitForFunction(`[...document.images].every(({ naturalWidth }) => naturalWidth > 0)`)
  const differentPictures = await page.evaluate(`(async () => {
    const pictures = new Set()
    for (let top = 0; top < 90; top += 3) {
      document.querySelector('.sheet:not([inert]) .scroller').scrollTop = top
      const { data } = await phones.a.native.activity.saveImg()
      pictures.add(await (await fetch(data)).text())
    }
    return pictures.size
  })()`)
  expect(differentPictures).toBe(1)
})

test("pictures are sent to the client's own server only, up to twenty, and none if the user cancels", async () => {
  const sent: string[] = []
  await page.route('**/upload', async (route) => {
    const { headers, url } = { headers: route.request().headers(), url: new URL(route.request().url()) }
    sent.push(`${url.host === new URL(fixtures.address).host ? 'own' : url.host} ${headers['x-auth-token']}`)
    await route.fulfill({ json: { retCode: '200', retMsg: '', data: [{ fileKey: 'k', reimNo: '0' }] } })
  })
  const picture = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(code, 'base64') }
  const upload = async (server: string, attached: number) => {
    // Firefox opens a file chooser only just after a click.
    await page.mouse.click(5, 5)
    const chooser = page.waitForEvent('filechooser')
    const result = page.evaluate(
      `phones.a.native.fileChooser.upload(${server} + '/upload', 'secret', 'u', ${attached}, 20)`,
    )
    await (await chooser).setFiles([picture, picture])
    return result
  }
  expect(await upload('location.origin', 18)).toEqual({
    result: 'success',
    data: '[{"fileKey":"k","reimNo":"0"},{"fileKey":"k","reimNo":"0"}]',
  })
  expect(await upload('location.origin', 19)).toEqual({ result: 'over' })
  expect(await upload('"http://elsewhere.example"', 0)).toEqual({ result: 'failed' })
  await page.evaluate(
    `HTMLInputElement.prototype.click = function () { this.dispatchEvent(new Event('cancel')) }`,
  )
  expect(
    await page.evaluate(`phones.a.native.fileChooser.upload(location.origin + '/upload', 'secret', 'u')`),
  ).toEqual(cancelled)
  expect(sent).toEqual(['own secret', 'own secret'])
})
