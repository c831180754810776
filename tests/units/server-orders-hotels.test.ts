// The hotel search, the prices of stays, and orders with and without an approval.
import { expect, test } from 'vitest'
import { hotelRequest } from './server-bookings'
import { startTestServer } from './test-server'

const stay = { arrivalDate: '2024-05-21', departureDate: '2024-05-23' }

test('a search filters and sorts, and its prices are those of the hotel', async () => {
  const server = startTestServer()
  const search = (body: object) =>
    server.requestData('u-1001', 'hotelSearch', { ...stay, cityId: '0101', ...body })
  const counts: [object, number][] = [
    [{}, 25],
    [{ cityId: '110100' }, 25],
    [{ cityId: '0201' }, 20],
    [{ cityId: '5103' }, 0],
    [{ queryText: '国贸地区' }, 5],
    [{ queryText: '汉庭' }, 2],
    [{ starRate: 'A' }, 1],
    [{ starRate: '3,4,5', lowRate: '600', highRate: 99999999 }, 8],
    [{ facilities: '1,3,7' }, 2],
    [{ position: { longitude: 116.46, latitude: 39.92, radius: 2000 } }, 4],
    // The position of a phone in another city is ignored.
    [{ position: { longitude: 121.47, latitude: 31.23, radius: 2000 } }, 25],
    [{ position: { longitude: 0, latitude: 0, radius: 20000 } }, 25],
  ]
  for (const [body, count] of counts)
    expect((await search(body)).totalCount, JSON.stringify(body)).toBe(count)

  expect((await search({ pageIndex: 3 })).items).toHaveLength(5)
  expect((await search({ pageIndex: 4 })).items).toEqual([])
  const position = { longitude: 116.46, latitude: 39.96, radius: 20000 }
  const nearest = (await search({ sort: 'DistanceAsc', position })).items
  expect(nearest[0]).toMatchObject({ hotelId: '10101010', distance: '0.0' })
  const rising = (await search({ sort: 'RateAsc' })).items.map(({ lowRate }) => lowRate)
  expect(rising).toEqual([...rising].sort((a, b) => a - b))

  for (const { hotelId, lowRate } of (await search({ pageIndex: 2 })).items) {
    const [hotel] = await server.requestData('u-1001', 'hotelDetail', { ...stay, hotelIds: hotelId })
    const rates = hotel!.rooms.flatMap(({ ratePlans }) => ratePlans.map(({ averageRate }) => averageRate))
    expect(Math.min(...rates)).toBe(lowRate)
  }
})

test('a weekend costs more, and each rate plan has a rule that exists', async () => {
  const server = startTestServer()
  const search = (arrivalDate: string, departureDate: string) =>
    server.request('u-1001', 'hotelDetail', { arrivalDate, departureDate, hotelIds: '10101001' })
  const [hotel] = (await search('2024-05-23', '2024-05-26')).data
  const plans = hotel!.rooms.flatMap(({ ratePlans }) => ratePlans)
  expect(plans[0]!.nightlyRates.map(({ member }) => member)).toEqual([399, 479, 479])
  expect(plans[0]).toMatchObject({ totalRate: 1357, averageRate: 452.33 })
  const rules = [
    '',
    ...hotel!.guaranteeRules.map(({ guranteeRuleId }) => guranteeRuleId),
    ...hotel!.prepayRules.map(({ prepayRuleId }) => prepayRuleId),
  ]
  expect([...new Set(plans.map((plan) => plan.guaranteeRuleIds || plan.prepayRuleIds))].sort()).toEqual(
    rules.sort(),
  )
  expect(hotel!.guaranteeRules[2]).toMatchObject({ day: '2024-05-22', time: '18:00' })
  expect(await search('2024-05-23', '2024-05-23')).toMatchObject({ retMsg: '离店日期必须晚于入住日期' })
  expect(await search('2024-05-19', '2024-05-23')).toMatchObject({ retMsg: '入住日期已过，请重新选择' })
})

test('an order of the set amount or more needs an approval', async () => {
  const server = startTestServer({ hotelApproveFrom: 1836 })
  const user = 'u-1014'
  const show = async (no: string) =>
    server.requestData(user, 'hotelOrderDetailX', { affiliateConfirmationId: no })
  const small = await hotelRequest(server, user)
  expect(await server.requestData(user, 'hotelOrderCheck', { hotelId: small.hotelId })).toBe(false)
  expect(await server.requestData(user, 'hotelOrderCreate', small)).toEqual({ needApprove: false })
  expect(await show(small.affiliateConfirmationId)).toMatchObject({ showStatus: '3', showCancelBtn: true })
  expect(await server.requestData(user, 'hotelOrderCheck', { hotelId: small.hotelId })).toBe(true)

  const large = await hotelRequest(server, user, { rooms: 2, guests: [user, 'u-1013'], plan: 'P0004' })
  const no = large.affiliateConfirmationId
  expect(await server.requestData(user, 'hotelOrderCreate', large)).toEqual({ needApprove: true })
  expect(await server.requestData(user, 'hotelQueryCount')).toEqual({
    count: 2,
    processingCount: 2,
    completeCount: 0,
  })
  expect(
    await server.requestData('u-1013', 'hotelOrderDetailX', { affiliateConfirmationId: no }),
  ).toMatchObject({
    showStatus: '1',
    showCancelBtn: false,
    totalPrice: 1836,
    guaranteeRule: { changeRule: 'NeedSomeDay', day: '2024-05-20' },
  })
  const decide = (checkAmount: number) =>
    server.request('u-1001', 'workflowApproval', { applyNo: no, attitude: 1, attitudeDesc: '', checkAmount })
  expect(await decide(1835)).toMatchObject({ retMsg: '订单金额已变动，请核对后重试' })
  expect(await decide(1836)).toMatchObject({ retCode: '200' })

  // An order that is cancelled before its confirmation stays cancelled.
  await server.requestData(user, 'hotelOrderCancel', { affiliateConfirmationId: no })
  expect(await server.request(user, 'hotelOrderCancel', { affiliateConfirmationId: no })).toMatchObject({
    retMsg: '当前状态不能执行该操作',
  })
  server.wait(60)
  expect((await show(no)).showStatus).toBe('8')
  expect((await show(small.affiliateConfirmationId)).showStatus).toBe('5')
  expect(await server.requestData(user, 'hotelQueryCount')).toEqual({
    count: 1,
    processingCount: 0,
    completeCount: 1,
  })
})

test("an order that is approved after its latest arrival time fails, and a past stay can't be cancelled", async () => {
  const server = startTestServer({ hotelApproveFrom: 1200 })
  const user = 'u-1014'
  const book = async (guests: string[]) => {
    const order = await hotelRequest(server, user, { rooms: guests.length, guests })
    await server.requestData(user, 'hotelOrderCreate', order)
    return { affiliateConfirmationId: order.affiliateConfirmationId }
  }
  const [small, late, waiting] = [
    await book([user]),
    await book([user, 'u-1013']),
    await book([user, 'u-1011']),
  ]
  const show = (order: object) => server.requestData(user, 'hotelOrderDetailX', order)
  const cancel = (order: object) => server.request(user, 'hotelOrderCancel', order)
  server.wait(32 * 3600 + 60)

  const { totalPrice: checkAmount } = await show(late)
  const decision = { applyNo: late.affiliateConfirmationId, attitude: 1, attitudeDesc: '', checkAmount }
  await server.requestData('u-1001', 'workflowApproval', decision)
  server.wait(60)
  expect(await show(late)).toMatchObject({ showStatus: '4', showCancelBtn: false })
  expect((await server.requestData(user, 'msgUserQuery')).items[0]).toMatchObject({
    msgContent: '酒店预订失败',
  })

  expect(await show(small)).toMatchObject({ showStatus: '5', showCancelBtn: true })
  server.wait(24 * 3600)
  expect(await show(small)).toMatchObject({ showStatus: '5', showCancelBtn: false })
  expect(await cancel(small)).toMatchObject({ retMsg: '入住日期已过，不能取消' })
  expect(await show(waiting)).toMatchObject({ showStatus: '1', showCancelBtn: true })
  expect(await cancel(waiting)).toMatchObject({ retCode: '200' })
  expect(await server.requestData(user, 'hotelOrderCheck', { hotelId: '10101001' })).toBe(false)
})

test.for([
  ['always', 'P0002', '15:00', 1, true],
  ['never', 'P0001', '20:00', 1, false],
  ['from 18:00 on', 'P0011', '20:00', 1, true],
  ['from 18:00 on', 'P0011', '15:00', 1, false],
  ['for up to two rooms', 'P0012', '20:00', 2, true],
  ['for up to two rooms', 'P0012', '20:00', 3, false],
] as const)(
  'a guarantee that is needed %s: plan %s, arrival by %s, %i rooms: %s',
  async ([, plan, hour, rooms, isGuaranteed]) => {
    const server = startTestServer()
    const user = 'u-1014'
    const guests = [user, 'u-1013', 'u-1001'].slice(0, rooms)
    const order = await hotelRequest(server, user, { plan, rooms, guests })
    await server.requestData(user, 'hotelOrderCreate', {
      ...order,
      latestArrivalTime: `${order.arrivalDate} ${hour}`,
    })
    const { affiliateConfirmationId } = order
    const { guaranteeRule } = await server.requestData(user, 'hotelOrderDetailX', { affiliateConfirmationId })
    expect(!!guaranteeRule).toBe(isGuaranteed)
  },
)
