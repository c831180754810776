// From the search for a flight to the form that books it.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '#domain/dates'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import { back, chinaTime, selectedNames, stopClock, tap, toast, top, waitForIdle, waitForText } from '../user'

/** The time of the tests: no flight of today has departed yet, whatever time it really is. */
const morning = chinaTime(`${dayFromNow(0)} 05:00`)

const app = useApp({ now: () => morning })

const stored = (page: Page, key: string) =>
  page.evaluate((key) => JSON.parse(localStorage[`page.${key}`] ?? 'null') as unknown, key)
const flights = (page: Page) => top(page).locator('.flight')
/** The days above the list, with their fares as far as they are known. */
const dayBar = (page: Page) => top(page).locator('.strip')
const monthAndDay = (date: string) => {
  const [, month, day] = date.split('-').map(Number)
  return `${month}月${day}日`
}

test('the day on the screen is the one that is booked, whichever responses are late', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const day = await stopClock(page, morning)
  const errors = pageErrors(page)
  // The phone's city is found only after the user has swapped the cities.
  await page.evaluate(() => (localStorage['page.localarea'] = '{"cityName":"北京市","cityCode":"110100"}'))
  const deliverCity = await delayResponse(page, 'flyCitySearch')
  await page.goto(`${app.server.address}/?page=components/order/fly-order`)
  const swap = () => top(page).getByLabel('交换出发和到达').click()
  const cities = () => top(page).locator('.city').allInnerTexts()
  await swap()
  await deliverCity()
  expect(await cities()).toEqual(['广州', '上海'])
  await swap()
  await tap(page, '上海')
  await tap(page, '北京')
  await tap(page, '广州')
  await tap(page, '北京')
  await toast(page, '出发和达到城市不能相同')
  await tap(page, '搜索')

  await flights(page).first().waitFor()
  await expect.poll(() => flights(page).count()).toBe(10)
  const fares = () => dayBar(page).innerText()
  // The day and its neighbours have one fare each.
  const allFares = /(￥\d+[^￥]*){3}/
  await expect.poll(fares).toMatch(allFares)
  const deliver = await delayResponse(page, 'flyLowestPrices')
  await tap(page, '后一天')
  await tap(page, '后一天')
  await expect.poll(fares).toContain(monthAndDay(day(3)))
  await expect.poll(fares).toMatch(allFares)
  const current = await fares()
  await deliver()
  expect(await fares()).toBe(current)

  await tap(page, '筛选')
  await tap(page, '航空公司')
  await tap(page, '南屿航空')
  await tap(page, '确认')
  await expect.poll(() => flights(page).count()).toBe(3)
  // The filter applies to every day.
  for (const step of ['前一天', '后一天']) await tap(page, step)
  await waitForIdle(page)
  await expect.poll(() => flights(page).count()).toBe(3)
  await tap(page, '时间')
  await expect.poll(selectedNames(page)).toEqual(['筛选', '时间'])
  await tap(page, '筛选')
  await expect.poll(selectedNames(page)).toEqual(['航空公司 已选', '南屿航空'])
  await back(page)
  // All products are offered, even if the first response is lost.
  app.server.injectFault('insuranceTypeList', { body: '', times: 1 })
  await flights(page).filter({ hasText: '07:30' }).click()

  await waitForIdle(page)
  await top(page).locator('.summary').first().click()
  await tap(page, '航空延误险')
  await expect.poll(selectedNames(page)).toEqual(['航空延误险'])
  await tap(page, '预订')
  await waitForText(page, '请选择乘机人员')
  await expect.poll(selectedNames(page)).toEqual(['航空延误险'])
  await waitForText(page, '07:30')
  await expect
    .poll(() => stored(page, 'flightseats'))
    .toMatchObject({
      deptDate: day(3),
      dptTime: '07:30',
      startCity: '北京',
      destCity: '广州',
      carrier: '南屿',
      index: 0,
    })
  await expect
    .poll(() => stored(page, 'seatitem'))
    .toMatchObject({
      discount: '7.5折经济舱',
      insurance: [{ selected: false }, { type: '6', selected: true }, { selected: false }],
    })

  for (const _ of ['form', 'cabins', 'list']) await back(page)
  await waitForText(page, day(3))
  await page.reload()
  await expect.poll(cities).toEqual(['北京', '广州'])
  expect(errors).toEqual([])
  await page.close()
})

test.for([
  { place: 'in 上海', area: { cityName: '上海市' }, cities: ['上海', '北京'] },
  { place: 'nowhere yet', area: null, cities: ['北京', '上海'] },
])(
  'the departure differs from 上海, the last destination, on a phone that is located $place',
  async ({ area, cities }) => {
    const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
    const last = { type: 'e', cityCode: 'SHA', city: '上海', airportCode: '', airportStyle: '' }
    await page.evaluate(
      ([area, last]) => {
        localStorage['page.localarea'] = JSON.stringify(area)
        localStorage['page.flight-endPort'] = JSON.stringify(last)
      },
      [area, last],
    )
    await page.goto(`${app.server.address}/?page=components/order/fly-order`)
    await expect.poll(() => top(page).locator('.city').allInnerTexts()).toEqual(cities)
    await page.close()
  },
)

test('flights can be searched from today to 30 days ahead, and a day that failed to load can be loaded again', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const day = await stopClock(page, morning)
  const search = async (date: string) => {
    await page.evaluate((date) => (localStorage['page.flight-beginDate'] = JSON.stringify(date)), date)
    await page.reload()
    await waitForText(page, date)
    await tap(page, '搜索')
    await flights(page).first().waitFor()
  }
  await search(day(30))
  await tap(page, '后一天')
  await toast(page, '已选择最大日期')
  await search(day(0))
  await tap(page, '前一天')
  await expect.poll(() => dayBar(page).innerText()).toContain(monthAndDay(day(0)))

  app.server.injectFault('flightsInfoQuery', { status: 502, times: 1 })
  await tap(page, '后一天')
  await tap(page, '加载失败，点击重试')
  await expect.poll(() => flights(page).count()).toBe(10)

  // The browser opens the list again by its address, weeks later.
  await page.clock.setFixedTime(chinaTime(`${day(21)} 12:00`))
  await page.goto(`${app.server.address}/?page=components/order/fly-result`)
  await expect.poll(() => dayBar(page).innerText()).toContain(monthAndDay(day(21)))
  await page.close()
})

test('a city without a letter doesn’t hide other cities', async () => {
  const city = (cityName: string, cityNamePinyin: string | null) => [
    { cityCode: cityName, cityName, cityNamePinyin },
  ]
  const data = { 通化: city('通化', null), 延吉: city('延吉', 'Y') }
  app.server.injectFault('flyCityQueryByGroup', { body: JSON.stringify({ retCode: '200', data }), times: 1 })
  const page = await app.phone({ user: '1001', page: 'components/order/fly-city?type=s' })
  await waitForText(page, '延吉')
  await waitForText(page, '通化')
  await page.close()
})

test('a search loads the cities again if they are missing', async () => {
  app.server.injectFault('flyCityQueryByGroup', { status: 502, times: 1 })
  const page = await app.phone({ user: '1001', page: 'components/order/fly-city?type=s' })
  await waitForText(page, '加载失败，点击重试')
  const deliver = await delayResponse(page, 'flyCityQueryByGroup')
  await top(page).locator('input').fill('浦东')
  await page.locator('.busy').waitFor()
  await deliver()
  await waitForText(page, '上海浦东机场')
  await page.close()
})

test.for([
  { form: 'order/fly-order', evening: '2027-01-01明天', morning: '2027-01-01周五', later: '2027-01-03明天' },
  { form: 'hotel/hotel-index', evening: '31日12月今天', morning: '1日1月今天', later: '2日1月今天' },
])('the days in $form are still right after midnight', async ({ form, evening, morning, later }) => {
  const page = await app.phone({ user: '1001' })
  await page.clock.install({ time: '2026-12-31T23:58+08:00' })
  await page.goto(`${app.server.address}/?page=components/${form}`)
  const shown = async () => (await top(page).innerText()).replace(/\s/g, '')
  await expect.poll(shown).toContain(evening)
  await page.clock.fastForward('05:00')
  await expect.poll(shown).toContain(morning)
  await page.clock.fastForward('24:00:00')
  await expect.poll(shown).toContain(later)
  await page.close()
})
