// Flights from the booking to the refund. After each step, all lists, counts, tasks and messages must agree.
import { expect, test } from 'vitest'
import { flightRequest, ticketWithFees } from './server-bookings'
import { startTestServer, type TestServer } from './test-server'

// an employee without orders, and the director
const booker = 'u-1014'
const approver = 'u-1001'

/** Returns what booker and approver see of an order. */
async function viewOf(server: TestServer, orderNo: string) {
  const order = await server.requestData(booker, 'flyOrderGet', { orderNo })
  const { items } = await server.requestData(booker, 'flyOrderQuery', { state: '0' })
  const tabs = ['1', '2', '3'].map(async (state) => {
    const { totalCount } = await server.requestData(booker, 'flyOrderQuery', { state })
    return totalCount
  })
  const counts = await server.requestData(booker, 'flyQueryCount')
  const policies = await server.requestData(booker, 'flyInsQuery', { state: '0' })
  const cards = await server.requestData(booker, 'busineeRecordMy')
  const tasks = await server.requestData(approver, 'approvalQuery', { limit: 100 })
  const messages = await server.requestData(booker, 'msgUserQuery', { bizTypes: ['APPLY_PROGRESS', 'SYS'] })
  const [pending = 0, confirmed = 0] = await Promise.all(tabs)
  expect(items.find((row) => row.orderNo === orderNo)?.status).toBe(order.status)
  const { totalPrice, insuranceInfo } = order
  for (const { applyNo, payAmount } of tasks.items)
    if (applyNo === orderNo) expect(payAmount).toBe(totalPrice + insuranceInfo.totalPrice)
  expect(counts).toEqual({ count: pending + confirmed, processingCount: pending, completeCount: confirmed })
  expect(order.insuranceInfo?.insuranceDetails.map(({ insState }) => insState).sort()).toEqual(
    policies.items.map(({ insState }) => insState).sort(),
  )
  return {
    status: order.status,
    pending,
    policies: policies.items.map(({ insState }) => insState).join(),
    card: cards.items.length,
    tasks: tasks.items.filter(({ applyUser }) => applyUser.userId === booker).map(({ applyNo }) => applyNo),
    message: messages.items[0]?.msgContent,
  }
}

const decide = (server: TestServer, applyNo: string, applyType: 'order' | 'change', attitude = '1') =>
  server.request(approver, 'workflowApproval', {
    applyNo,
    applyType,
    attitude,
    attitudeDesc: '不同意',
    safeCode: 'SAMPLE01',
  })

test('a flight is booked, approved, ticketed, changed and refunded', async () => {
  const server = startTestServer()
  const request = await flightRequest(server, booker, { passengers: [booker, 'u-1013'], insurance: ['1'] })
  expect(await server.request(booker, 'flyCreateOrderCheck', request)).toMatchObject({ retCode: '200' })
  const orderNo = await server.requestData(booker, 'flyOrderCreate', request)
  expect(await viewOf(server, orderNo)).toEqual({
    status: '20',
    pending: 1,
    policies: '0,0',
    card: 1,
    tasks: [orderNo],
    message: undefined,
  })
  // After a lost response the client repeats the check and the order.
  expect(await server.request(booker, 'flyCreateOrderCheck', request)).toMatchObject({ retCode: '200' })
  expect(await server.requestData(booker, 'flyOrderCreate', request)).toBe(orderNo)
  expect((await server.requestData(booker, 'flyQueryCount')).count).toBe(1)
  const again = await flightRequest(server, 'u-1013')
  expect(await server.request('u-1013', 'flyCreateOrderCheck', again), 'the same flight').toMatchObject({
    retCode: '501',
    retMsg: '卫十五已预订该航班，是否继续下单？',
  })

  const wrongCode = { applyNo: orderNo, attitude: 1, applyType: 'order', safeCode: 'SAMPLE02' }
  expect(await server.request(approver, 'workflowApproval', wrongCode)).toMatchObject({
    retMsg: '审批安全码错误',
  })
  expect(await decide(server, orderNo, 'order')).toMatchObject({ retCode: '200' })
  expect(await viewOf(server, orderNo)).toMatchObject({
    status: '21',
    tasks: [],
    message: '您的机票订单已通过审批',
  })
  expect(await server.request(booker, 'flyOrderCancel', { orderNo })).toMatchObject({ retCode: '400' })
  server.wait(60)
  expect(await viewOf(server, orderNo)).toMatchObject({
    status: '22',
    pending: 0,
    policies: '11,11',
    message: '机票已出票',
  })

  const order = await server.requestData(booker, 'flyOrderGet', { orderNo })
  expect(order).toMatchObject({
    acntDeptName: '产品部',
    accounting: [{ typeName: '项目', accountingName: '项目一' }],
    flightInfos: [{ depTime: '0830', orgJetquay: 'T2', seatDiscount: '8.5' }],
  })
  const { ticketNo, passengerId, parPrice } = order.passengerInfos[0]!
  const { passengers } = await server.requestData(booker, 'flyChangeFlight', { orderNo, date: '2024-05-24' })
  const segments = passengers[0]!.tgqReasons[0]!.changeFlightSegmentList
  const target = segments.find(({ flightNum, cabin }) => flightNum.endsWith('06') && cabin === 'Y')!
  const count = { orderId: orderNo, operType: '1', ticketNum: ticketNo }
  const to = { ...target, dptDate: target.deptDate }
  const fee = parPrice / 10
  expect(await server.requestData(booker, 'flyRechCount', { ...count, newFlightInfo: to })).toEqual({
    data: { changeFee: fee, payAmount: target.parPrice - parPrice + fee },
  })
  const change = {
    orderNo,
    ext: target.ext,
    passengers: [await ticketWithFees(server, booker, orderNo, ticketNo, target.ext)],
    changeReason: '会议改期',
    orderChangeId: await server.requestData(booker, 'serialnoGet'),
    accountingCode: [''],
  }
  expect(await server.request(booker, 'flyOrderChange', change)).toMatchObject({ retMsg: '改签申请已提交' })
  expect(await viewOf(server, orderNo)).toMatchObject({ status: '23', tasks: [change.orderChangeId] })
  expect(await server.requestData(approver, 'flyRechDetail', { rechNo: change.orderChangeId })).toMatchObject(
    {
      changePayPrice: target.parPrice - parPrice + fee,
      ticketChanges: [{ changeState: '20', flightInfo: { depTime: '1420' } }],
    },
  )
  const changing = { orderNo, refundTicketList: [{ ticketNo }] }
  expect(await server.request(booker, 'flyOrderRefund', changing), 'while it is changed').toMatchObject({
    retMsg: expect.stringContaining('不能退票'),
  })
  await decide(server, change.orderChangeId, 'change')
  server.wait(60)
  const bookAgain = async (flight: object) =>
    (await server.request(booker, 'flyCreateOrderCheck', await flightRequest(server, booker, flight))).retCode
  const changedFlight = { date: '2024-05-24', flight: 5 }
  expect(await bookAgain({}), 'the flight before the change').toBe('200')
  expect(await bookAgain(changedFlight), 'the flight after the change').toBe('501')

  // A changed ticket and an unchanged one need separate applications.
  const refund = {
    orderNo,
    orderRefundId: await server.requestData(booker, 'serialnoGet'),
    refundTicketList: await Promise.all(
      order.passengerInfos.map((passenger) => ticketWithFees(server, booker, orderNo, passenger.ticketNo)),
    ),
  }
  expect(await server.request(booker, 'flyOrderRefund', refund)).toMatchObject({
    retMsg: '存在不同的改签轨迹，需要分别提交申请',
  })
  refund.refundTicketList.pop()
  expect(await server.request(booker, 'flyOrderRefund', refund)).toMatchObject({ retMsg: '退票申请已提交' })
  // A refund needs no approval. The insurance is refunded with the ticket, so it can't be refunded separately.
  expect(await viewOf(server, orderNo)).toMatchObject({ tasks: [], policies: '11,15' })
  server.wait(60)
  await server.requestData(booker, 'flyQueryCount')
  server.wait(60)
  expect(await viewOf(server, orderNo)).toMatchObject({ policies: '11,13', message: '退票已完成' })
  expect(await server.requestData(booker, 'flyRechDetail', { rechNo: refund.orderRefundId })).toMatchObject({
    change: true,
    // with taxes and insurance
    ticketRefunds: [{ parPrice: target.parPrice, refundFee: 0, refundPrice: target.parPrice + 70 + 30 }],
  })
  expect(await bookAgain(changedFlight), 'a refunded flight').toBe('200')
  const steps = await server.requestData(booker, 'getRechHis', { passengerId })
  expect(steps.map(({ rechType, rechState }) => rechType + rechState).join()).toBe(
    '120,121,122,220,221,222,225',
  )
})

test('after the departure a ticket can only be refunded, without its insurance and on the same day', async () => {
  const server = startTestServer()
  const hours = (count: number) => server.wait(count * 60 * 60)
  const book = async (flight: number) => {
    const request = await flightRequest(server, booker, { date: '2024-05-20', flight, insurance: ['1'] })
    return server.requestData(booker, 'flyOrderCreate', request)
  }
  const orderOf = (orderNo: string) => server.requestData(booker, 'flyOrderGet', { orderNo })
  const ticketOf = async (orderNo: string) => (await orderOf(orderNo)).passengerInfos[0]!.ticketNo
  const change = async (orderNo: string, ext: string) => {
    const orderChangeId = await server.requestData(booker, 'serialnoGet')
    const passengers = [await ticketWithFees(server, booker, orderNo, await ticketOf(orderNo), ext)]
    const form = { orderNo, ext, passengers, changeReason: '改期', orderChangeId }
    return { orderChangeId, response: await server.request(booker, 'flyOrderChange', form) }
  }

  const [early, flown] = [await book(2), await book(2)]
  for (const orderNo of [early, flown]) await decide(server, orderNo, 'order')
  hours(5)
  // The flight departed at 14:20. This is the first request for the order since its ticket was issued in the morning.
  expect(await orderOf(early)).toMatchObject({ status: '22', flightInfos: [{ depTime: '1420' }] })
  const offered = await server.requestData(booker, 'flyChangeFlight', { orderNo: early, date: '2024-05-20' })
  const { ext } = offered.passengers[0]!.tgqReasons[0]!.changeFlightSegmentList.find(
    ({ cabin }) => cabin === 'Y',
  )!
  expect((await change(early, ext)).response).toMatchObject({ retMsg: '航班已起飞，不能改签' })
  const { detailId } = (await server.requestData(booker, 'flyInsQuery', { state: '2' })).items[0]!
  expect(await server.request(booker, 'flyInsRefund', { detailId })).toMatchObject({
    retMsg: '航班已起飞，不能退保',
  })
  // On the day of the flight the ticket can still be refunded, but not the insurance, which was valid on the flight.
  const [ticket] = (await orderOf(flown)).passengerInfos
  const { parPrice, airportTax, fuelTax, ticketNo } = ticket!
  const refundable = await ticketWithFees(server, booker, flown, ticketNo)
  expect(refundable.refundPrice).toBe(parPrice + airportTax + fuelTax - Number(refundable.refundFee))
  const orderRefundId = await server.requestData(booker, 'serialnoGet')
  await server.requestData(booker, 'flyOrderRefund', {
    orderNo: flown,
    orderRefundId,
    refundTicketList: [refundable],
  })
  for (const _ of ['accepted', 'paid back']) {
    server.wait(60)
    await orderOf(flown)
  }
  expect(await orderOf(flown)).toMatchObject({
    passengerInfos: [{ ticketRefunds: [{ refundState: '22' }] }],
    insuranceInfo: { insuranceDetails: [{ insState: '11' }] },
  })

  const [late, forgotten] = [await book(1), await book(2)]
  await decide(server, late, 'order')
  server.wait(60)
  const sameFlight = server.world.tables.flightOrders.find(({ orderNo }) => orderNo === late)!.segment!
    .flightId
  expect((await change(late, sameFlight)).response).toMatchObject({
    retMsg: '改签目标航班与原航班相同，请重新选择',
  })
  const { orderChangeId, response } = await change(late, ext)
  expect(response).toMatchObject({ retCode: '200' })
  hours(8)
  await decide(server, orderChangeId, 'change')
  await decide(server, forgotten, 'order')
  server.wait(60)
  expect(await orderOf(late)).toMatchObject({ passengerInfos: [{ changeState: '23' }] })
  expect(await orderOf(forgotten)).toMatchObject({
    status: '25',
    insuranceInfo: { insuranceDetails: [{ insState: '10' }] },
  })
  const { items } = await server.requestData(booker, 'msgUserQuery', { bizTypes: ['SYS'] })
  expect(items.slice(0, 2).map(({ msgContent }) => msgContent)).toEqual(['机票出票失败', '改签失败'])

  hours(8)
  const refund = {
    orderNo: early,
    orderRefundId: await server.requestData(booker, 'serialnoGet'),
    refundTicketList: [await ticketWithFees(server, booker, early, await ticketOf(early))],
  }
  expect(await server.request(booker, 'flyOrderRefund', refund)).toMatchObject({
    retMsg: '航班已起飞，不能退款',
  })
})

test('a booking uses the new main document after it was changed', async () => {
  const server = startTestServer()
  const profile = await server.requestData('u-1001', 'userGet')
  const changes = { documentType: '13', idCard: 'H1234567' }
  await server.requestData('u-1001', 'userUpdate', { ...profile, ...changes })
  const [person] = await server.requestData('u-1001', 'queryFrequentContacts', { reimItem: '11' })
  expect(person!.entUserCertificateList.map(({ certificateId }) => certificateId)).toEqual([
    'H1234567',
    'E00001001',
  ])
  await server.requestData('u-1001', 'flyOrderCreate', await flightRequest(server, 'u-1001'))
})

test('the workbench shows changed flights with their new date, and no refunded ones', async () => {
  const server = startTestServer()
  const { items } = await server.requestData('u-1001', 'busineeRecordMy', { limit: 100 })
  const dayOf = (orderNo: string) =>
    items.flatMap((card) =>
      card.recordType === '5' && card.flightOrderNo === orderNo ? card.recordTime : [],
    )
  expect(dayOf('F20241101')).toEqual(['2024-05-27'])
  expect(dayOf('F20241102'), 'refunded').toEqual([])
  expect(dayOf('F20241103'), 'changed').toEqual(['2024-05-28'])
})

test('the insurance ends with a rejected or cancelled order', async () => {
  const server = startTestServer()
  const book = async () =>
    server.requestData(booker, 'flyOrderCreate', await flightRequest(server, booker, { insurance: ['7'] }))
  const rejected = await book()
  await decide(server, rejected, 'order', '0')
  expect(await server.requestData(booker, 'flyOrderGet', { orderNo: rejected })).toMatchObject({
    status: '26',
    checkDesc: '不同意',
    insuranceInfo: { insuranceDetails: [{ insState: '14' }] },
  })
  const cancelled = await book()
  expect(await server.request(booker, 'flyOrderCancel', { orderNo: cancelled })).toMatchObject({
    retMsg: '取消成功',
  })
  expect(await server.requestData(booker, 'flyQueryCount')).toEqual({
    count: 0,
    processingCount: 0,
    completeCount: 0,
  })
  expect(await decide(server, cancelled, 'order')).toMatchObject({ retMsg: '该审批任务不存在或已处理' })
})

test('the fares of the flights, their cabins and the cheapest days agree', async () => {
  const server = startTestServer()
  const search = (dptCity: string, arrCity: string, date: string) =>
    server.requestData('u-1001', 'flightsInfoQuery', { dptCity, arrCity, date })
  const { flightItems } = await search('PEK', 'SHA', '2024-05-21')
  expect(flightItems).toHaveLength(10)
  expect(flightItems[0]).toMatchObject({ flightNum: 'XA1301', flightTime: '2小时5分', barePrice: 510 })
  expect(flightItems[9]).toMatchObject({ flightNum: 'XC1310', arrTime: '01:15', arrDate: '2024-05-22' })
  expect(
    (await search('PEK', 'SHA', '2024-05-20')).flightItems,
    'those that depart later today',
  ).toHaveLength(7)
  expect((await search('PEK', 'BAV', '2024-05-21')).flightItems).toEqual([])

  const range = { deptCode: 'PEK', arrCode: 'SHA', startDate: '2024-05-19', endDate: '2024-05-21' }
  const days = await server.requestData('u-1001', 'flyLowestPrices', range)
  expect(days.map(({ depDate }) => depDate)).toEqual(['2024-05-20', '2024-05-21'])
  expect(days[1]!.ticketPrice).toBe(Math.min(...flightItems.map(({ barePrice }) => barePrice)))
  for (const { dpt, arr, flightNum, barePrice } of flightItems) {
    const seats = await server.requestData('u-1001', 'flightCabinSearch', {
      dpt,
      arr,
      flightNum,
      date: '2024-05-21',
    })
    expect(Math.min(...seats.flightCabins.map(({ parPrice }) => parPrice))).toBe(barePrice)
  }
})

test('an approver sees the costs of changing three tickets', async () => {
  const server = startTestServer()
  const change = await server.requestData(approver, 'flyRechDetail', { rechNo: 'C20240201' })
  const policies = change.ticketChanges.map(({ ticketNo }) =>
    server.requestData(approver, 'flyInsDetail', { ticketNo }),
  )
  const insurance = (await Promise.all(policies)).flat().reduce((sum, one) => sum + one.settlementPrice, 0)
  const total = (fare: 'parPrice' | 'newParPrice') =>
    change.ticketChanges.reduce((sum, one) => sum + one[fare] + one.airportTax + one.fuelTax, insurance)
  expect([total('parPrice'), total('newParPrice'), change.changePayPrice]).toEqual([840, 990, 450])
  await decide(server, 'C20240201', 'change', '0')
  const { passengerInfos } = await server.requestData('u-1011', 'flyOrderGet', { orderNo: 'F20240202' })
  expect(passengerInfos.map(({ changeState }) => changeState)).toEqual(['24', '24', '24'])
})
