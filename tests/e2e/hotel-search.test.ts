// Searching for a hotel, from the workbench to a rate plan. Wherever the dates, the keyword or the filters are changed,
// the prices follow.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  chinaTime,
  choose,
  selectedNames,
  simulate,
  stopClock,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp()

/** Picks a stay in the open calendar. Both ends are given in days from today. */
async function pickStay(page: Page, from: number, to: number) {
  // The days are empty for a moment, before their numbers are rendered.
  const days = page.locator('.van-calendar__day:not(.van-calendar__day--disabled)').filter({ hasText: /./ })
  await days.nth(from).click()
  await days.nth(to).click()
  await page.locator('.van-calendar').waitFor({ state: 'detached' })
}

/** Returns a function that returns the body of the page's last request for hotels. */
function lastSearchOf(page: Page) {
  let last: object = {}
  page.on('request', (request) => {
    if (/domestic\/search(_detail)?$/.test(request.url())) last = request.postDataJSON()
  })
  return () => last
}

test.for(['android', 'iOS'] as const)(
  'a hotel is found, from the workbench to a rate plan, on %s',
  async (platform) => {
    const page = await app.phone({
      user: '1001',
      page: 'components/main/business',
      platform,
      animated: platform === 'iOS',
    })
    const day = await stopClock(page)
    const errors = pageErrors(page)
    const lastSearch = lastSearchOf(page)
    await simulate(page, { location: { city: '北京市', lat: 39.92, lon: 116.46 } })
    const names = () => top(page).locator('article .name').allInnerTexts()
    const stay = (from: number, to: number) => ({ arrivalDate: day(from), departureDate: day(to) })

    await tap(page, '酒 店')
    await waitForText(page, '共1晚')
    await tap(page, '入住')
    await pickStay(page, 2, 4)
    await waitForText(page, '共2晚')
    await tap(page, '价格/星级')
    await choose(page, '四星')
    await page.getByPlaceholder('最低价格').fill('500')
    await page.getByPlaceholder('最高价格').fill('400')
    await choose(page, '确认')
    await toast(page, '最高价格不能低于最低价格')
    await page.getByPlaceholder('最高价格').fill('')
    await choose(page, '确认')
    await waitForText(page, '￥500以上')
    await tap(page, '查找酒店')
    await waitForPage(page, 'sel-hotel')
    await expect
      .poll(lastSearch)
      .toMatchObject({ ...stay(2, 4), starRate: '4', lowRate: '500', queryText: '' })

    // A brand is searched as a keyword. The filters of the sheets still apply.
    await tap(page, '星级价格')
    await choose(page, '清空')
    await choose(page, '确认')
    await tap(page, '筛选')
    await choose(page, '支付方式')
    await choose(page, '预付')
    await choose(page, '确认')
    await waitForIdle(page)
    await tap(page, '关键字/酒店/地址')
    await tap(page, '热门品牌')
    await tap(page, '汉庭')
    await waitForText(page, '汉庭')
    await waitForIdle(page)
    await expect.poll(lastSearch).toMatchObject({ queryText: '汉庭', starRate: '', paymentType: 'Prepay' })
    expect(lastSearch()).not.toHaveProperty('lowRate')
    await expect.poll(names).toHaveLength(2)
    await expect.poll(selectedNames(page)).toEqual(['筛选'])

    // If the prices for new dates can't be loaded, those for the old dates must disappear.
    app.server.injectFault('hotelSearch', { status: 503, times: 1 })
    await top(page).getByLabel('入住和离店日期').click()
    await pickStay(page, 5, 6)
    await waitForText(page, '加载失败，点击重试')
    await expect.poll(names).toEqual([])
    await top(page).getByLabel('入住和离店日期').click()
    await pickStay(page, 5, 7)
    await expect.poll(names).toHaveLength(2)
    await expect.poll(lastSearch).toMatchObject({ ...stay(5, 7), paymentType: 'Prepay' })

    // Until the hotel has loaded, a tap on its cover does nothing.
    app.server.injectFault('hotelDetail', { status: 503, times: 1 })
    await top(page).locator('article').nth(1).click()
    await waitForText(page, '加载失败，点击重试')
    await top(page).locator('.shade').click()
    await waitForPage(page, 'hotel-detail')
    await tap(page, '加载失败，点击重试')
    await waitForText(page, '共2晚')
    await expect.poll(lastSearch).toMatchObject(stay(5, 7))
    const rooms = top(page).locator('.room')
    await rooms.first().waitFor()
    app.server.injectFault('hotelDetail', { status: 503, times: 1 })
    await tap(page, '离店')
    await pickStay(page, 8, 11)
    await waitForText(page, '共3晚')
    await waitForText(page, '加载失败，点击重试')
    await expect.poll(() => rooms.count()).toBe(0)
    await tap(page, '加载失败，点击重试')
    await rooms.first().waitFor()
    await expect.poll(lastSearch).toMatchObject(stay(8, 11))

    const price = await rooms.first().locator('.price').innerText()
    await rooms.first().click()
    await waitForPage(page, 'room-hotel')
    const offers = top(page).locator('.offer')
    await offers.first().waitFor()
    await expect.poll(() => offers.first().locator('.price').innerText()).toBe(price)
    await top(page).locator('.plan').nth(1).click()
    await page.getByRole('dialog').getByText('取消规则:').waitFor()
    await back(page)
    await offers.nth(1).click()
    await waitForPage(page, 'hotel-confirm')
    const storedRooms = await page.evaluate(() =>
      ['hotelRate', 'hotelDetail'].map((key) => JSON.parse(localStorage[`page.${key}`]).rooms.length),
    )
    expect(storedRooms, 'a large hotel would fill the storage').toEqual([1, 1])
    const notice = await page.evaluate(() => JSON.parse(localStorage['page.bookinginformation']))
    expect(notice).toMatchObject({ dType: '到店付', dMoney: expect.stringMatching(/^\d+\.\d\d$/) })

    // All previous pages show the new dates.
    for (const path of ['room-hotel', 'hotel-detail', 'sel-hotel']) {
      await back(page)
      await waitForPage(page, path)
    }
    await expect.poll(names).toHaveLength(2)
    await waitForText(page, day(8).slice(5))
    await back(page)
    await waitForPage(page, 'hotel-index')
    await waitForText(page, '共3晚')
    await waitForText(page, '汉庭')
    await waitForText(page, '价格/星级')

    // The browser opens a page again by its address, weeks later.
    for (const [path, today] of [
      ['sel-hotel', 21],
      ['hotel-detail', 22],
    ] as const) {
      await page.clock.setFixedTime(chinaTime(`${day(today)} 12:00`))
      await page.goto(`${app.server.address}/?page=components/hotel/${path}`)
      await expect.poll(lastSearch).toMatchObject(stay(today, today + 1))
    }
    await page.close()
    expect(errors.filter((error) => !error.includes('503'))).toEqual([])
  },
)

test('the list of hotels loads to its end, and shows its location filter as long as it applies', async () => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/sel-hotel' })
  await waitForText(page, '选择酒店')
  expect(await top(page).getByText('筛选').count(), 'without a search').toBe(0)
  await page.goto(`${app.server.address}/?page=components/hotel/hotel-index`)
  const lastSearch = lastSearchOf(page)
  await simulate(page, { location: { city: '北京市', lat: 39.92, lon: 116.46 } })
  await tap(page, '查找酒店')
  const hotels = top(page).locator('article')
  await expect.poll(() => hotels.count()).toBe(9)
  const list = top(page).locator('[data-list]')
  // Of 25 hotels 24 have a row: one has no price.
  for (const count of [19, 24]) {
    await waitForIdle(page)
    await list.hover()
    await expect
      .poll(
        async () => {
          await page.mouse.wheel(0, 3000)
          return hotels.count()
        },
        { timeout: 8000, interval: 300 },
      )
      .toBe(count)
  }

  // Opening the keywords without choosing one keeps the list as it was, even if it can't be reloaded.
  for (const status of [200, 502]) {
    await tap(page, '关键字/酒店/地址')
    if (status === 502) app.server.injectFault('hotelSearch', { status, times: 1 })
    const reloaded = page.waitForResponse('**/domestic/search')
    await back(page)
    await reloaded
    await waitForIdle(page)
    expect(await hotels.count()).toBe(24)
  }

  await tap(page, '酒店位置')
  await choose(page, '3KM')
  await choose(page, '商圈')
  await choose(page, '国贸地区')
  await choose(page, '确认')
  await expect
    .poll(lastSearch)
    .toMatchObject({ businessZoneId: '0101Z1', position: { radius: 3000 }, pageIndex: 1 })
  await simulate(page, { location: null })
  await top(page).getByText('排序', { exact: true }).dblclick()
  await choose(page, '高到低')
  await choose(page, '确认')
  await expect.poll(lastSearch).toMatchObject({ sort: 'RateDesc', position: { radius: 3000 } })
  await waitForIdle(page)
  await expect.poll(selectedNames(page)).toEqual(['排序', '酒店位置'])
  await tap(page, '酒店位置')
  await choose(page, '清空')
  await choose(page, '确认')
  await expect.poll(lastSearch).not.toHaveProperty('position')
  await top(page).getByText('酒店位置').waitFor({ state: 'detached' })

  // Hotels without a price have no row. If a response contains no others, the next page loads at once, or the list says
  // that it is empty.
  const findUnpriced = async (totalCount: number, order: string) => {
    const data = { totalCount, items: [{ hotelId: 'H-unpriced', lowRate: 0 }] }
    await tap(page, '排序')
    await choose(page, order)
    // Set the response only now: `tap` has waited until the earlier search ended.
    app.server.injectFault('hotelSearch', { body: JSON.stringify({ retCode: '200', data }), times: 1 })
    await choose(page, '确认')
  }
  await findUnpriced(1, '低到高')
  await waitForText(page, '没有查到相关的酒店')
  await findUnpriced(25, '高到低')
  await expect.poll(() => hotels.count()).toBe(10)
  await page.close()
})

test('the search form and the list share the stars and the keyword', async () => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
  const lastSearch = lastSearchOf(page)
  const keyword = () => top(page).getByPlaceholder('关键字/酒店/地址')
  await tap(page, '价格/星级')
  await choose(page, '三星')
  await choose(page, '确认')
  await tap(page, '关键字/酒店/地址')
  await keyword().fill('100%')
  await keyword().press('Enter')
  await tap(page, '查找酒店')
  await expect.poll(lastSearch).toMatchObject({ starRate: '3', queryText: '100%' })

  // A keyword that was typed but not submitted is discarded. Submitting a space removes the keyword.
  await tap(page, '100%')
  await expect.poll(() => keyword().inputValue()).toBe('100%')
  await keyword().fill('国贸')
  await back(page)
  await tap(page, '100%')
  await keyword().fill(' ')
  await keyword().press('Enter')
  await waitForText(page, '关键字/酒店/地址')
  await expect.poll(lastSearch).toMatchObject({ queryText: '' })

  await tap(page, '星级价格')
  await choose(page, '经济')
  await choose(page, '确认')
  await waitForIdle(page)
  await back(page)
  await waitForPage(page, 'hotel-index')
  await waitForText(page, '关键字/酒店/地址')
  await top(page).getByText('经济').click()
  await expect.poll(selectedNames(page)).toEqual(['经济'])
  await back(page)
  await top(page).getByLabel('清除价格/星级').click()
  // An earlier version also stored a space as the keyword.
  await page.evaluate(() => (localStorage['page.hotel-keyword'] = ' '))
  await page.reload()
  await waitForText(page, '价格/星级')
  await tap(page, '关键字/酒店/地址')
  await waitForPage(page, 'hotel-search')
  await page.close()
})

test('directions to a hotel open even if its position loads after the tap', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/edit' })
  app.server.injectFault('hotelDetailXML', { delay: 1000 })
  await page.goto(`${app.server.address}/?page=components/hotel/hotel-info?hotelid=10101001`)
  await top(page).getByLabel('导航到酒店').click()
  await page.getByText('打开地图').waitFor()
  await page.close()
})
