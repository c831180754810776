// What is refused, and in whose words. Nothing is stored then, and the same number still serves.
import { expect, test } from 'vitest'
import type { OperationName } from '../../src/shared/operations'
import { appliedTicket, flightRequest, hotelRequest } from './server-bookings'
import { startTestServer } from './test-server'

const user = 'u-1001'

const text = (length: number) => '长'.repeat(length)

/** A copy with one field changed: "pnrInfo.parPrice". */
function changed<T extends object>(record: T, path: string, value: unknown): T {
  const copy = structuredClone(record)
  const names = path.split('.')
  const last = names.pop()!
  const parent = names.reduce(
    (part, name) => part[name] as Record<string, unknown>,
    copy as Record<string, unknown>,
  )
  parent[last] = value
  return copy
}

test('a flight order with one wrong field', async () => {
  const server = startTestServer()
  const good = await flightRequest(server, user)
  const first = await flightRequest(server, user, { cabin: 3 })
  const strict = await flightRequest(server, user, { passengers: ['u-1007'] })
  const usual = await flightRequest(server, user, { passengers: ['u-1006'] })
  const stranger = { ...good.pnrInfo.passengers[0], userId: 'u-1040' }
  const refused: [object, string][] = [
    [changed(good, 'pnrInfo.segments', []), '请求参数有误'],
    [changed(good, 'pnrInfo.passengers', []), '请求参数有误'],
    [changed(good, 'pnrInfo.passengers', [stranger]), `${stranger.name}已不在公司，请重新选择`],
    [changed(good, 'ext', 'PEK.SHA.2024-05-19.XA1303'), '航班已售完，请重新查询'],
    [changed(good, 'ext', 'PEK.SHA.2025-02-30.XA1303'), '航班已售完，请重新查询'],
    [changed(good, 'ext', good.ext.replace('2024-05-23', '2024-05-23 10:00')), '航班已售完，请重新查询'],
    [changed(good, 'cabinExt', 'Z'), '航班已售完，请重新查询'],
    [changed(good, 'pnrInfo.parPrice', 1), '票价已变动，请重新查询'],
    [changed(good, 'pnrInfo.passengers.0.identityNo', '999999200001010010'), '乘机人证件信息有误'],
    [strict, `${server.world.org.userName('u-1007')}超出差旅标准，不可预订`],
    [usual, '请填写超标原因'],
    [first, '请填写超标原因'],
    [changed(good, 'accountingCode', ['PJ99']), '核算信息已停用，请重新选择'],
    [changed(good, 'accountingCode', ['HT01', 'PJ09']), '项目“停用项目”已停用，请重新选择'],
    [changed(good, 'acntDeptId', 'd-61'), '费用部门已停用，请重新选择'],
    [changed(good, 'orderNo', ''), '申请单号无效或已使用，请重新提交'],
    [
      changed(good, 'orderNo', await server.requestData('u-1002', 'serialnoGet')),
      '申请单号无效或已使用，请重新提交',
    ],
  ]
  const { totalCount } = await server.requestData(user, 'flyOrderQuery')
  for (const [order, retMsg] of refused)
    expect(await server.request(user, 'flyOrderCreate', order), retMsg).toMatchObject({
      retCode: '400',
      retMsg,
    })
  expect((await server.requestData(user, 'flyOrderQuery')).totalCount).toBe(totalCount)
  expect(await server.requestData(user, 'flyOrderCreate', good)).toBe(good.orderNo)
  await server.requestData(user, 'flyOrderCreate', { ...first, overProfDesc: text(200) })
  const lastDay = await flightRequest(server, user, { date: '2024-08-18' })
  expect(
    await server.request(user, 'flyOrderCreate', changed(lastDay, 'ext', 'PEK.SHA.2024-08-19.XA1303')),
  ).toMatchObject({ retMsg: '航班已售完，请重新查询' })
  await server.requestData(user, 'flyOrderCreate', lastDay)
})

test('a hotel order with one wrong field', async () => {
  const server = startTestServer()
  const good = await hotelRequest(server, user)
  const strict = await hotelRequest(server, user, { guests: ['u-1007'] })
  const refused: [object, string][] = [
    [changed(good, 'ratePlanId', 'P0099'), '房型已售完，请重新查询'],
    [changed(good, 'departureDate', good.arrivalDate), '房型已售完，请重新查询'],
    [changed(good, 'numberOfRooms', 0), '请求参数有误'],
    [changed(good, 'latestArrivalTime', ''), '请求参数有误'],
    [changed(good, 'latestArrivalTime', '2024-05-20 08:00'), '最晚到店时间已过，请重新选择'],
    [changed(good, 'numberOfRooms', 10), '一个订单最多预订9间房'],
    [changed(good, 'departureDate', '2024-09-01'), '一次最多查询90晚，请缩短入住时间'],
    [changed(good, 'numberOfRooms', 2), '请至少添加2个入住人'],
    [changed(good, 'totalPrice', good.totalPrice - 0.02), '房价已变动，请重新查询'],
    [strict, `${server.world.org.userName('u-1007')}超出差旅标准，不可预订`],
    [await hotelRequest(server, user, { plan: 'P0021' }), '请填写超标原因'],
    [changed(good, 'affiliateConfirmationId', 'H20241001'), '申请单号无效或已使用，请重新提交'],
  ]
  for (const [order, retMsg] of refused)
    expect(await server.request(user, 'hotelOrderCreate', order), retMsg).toMatchObject({
      retCode: '400',
      retMsg,
    })
  // The client multiplies without rounding.
  const sum = good.totalPrice + 0.0000001
  await server.requestData(user, 'hotelOrderCreate', changed(good, 'totalPrice', sum))
  // The most that one order takes.
  const guests = Array.from({ length: 9 }, (_, at) => `u-10${at + 10}`)
  const largest = { rooms: 9, guests, departureDate: '2024-08-19' }
  await server.requestData(user, 'hotelOrderCreate', await hotelRequest(server, user, largest))
})

test('changes and refunds of tickets that may not', async () => {
  const server = startTestServer()
  const tickets = async (orderNo: string) =>
    (await server.requestData(user, 'flyOrderGet', { orderNo })).passengerInfos
  const number = await server.requestData(user, 'serialnoGet')
  const target = async (orderNo: string, cabin: string) => {
    const { passengers } = await server.requestData(user, 'flyChangeFlight', { orderNo, date: '2024-05-29' })
    return passengers[0]!.tgqReasons[0]!.changeFlightSegmentList.find((segment) => segment.cabin === cabin)!
      .ext
  }
  const change = async (orderNo: string, passenger: number, cabin = 'Y', fields: object = {}) => {
    const ext = await target(orderNo, cabin)
    const { ticketNo } = (await tickets(orderNo))[passenger]!
    return server.request(user, 'flyOrderChange', {
      orderNo,
      ext,
      passengers: [await appliedTicket(server, user, orderNo, ticketNo, ext)],
      changeReason: '改期',
      orderChangeId: number,
      ...fields,
    })
  }
  const refund = async (orderNo: string, ...passengers: number[]) => {
    const named = await tickets(orderNo)
    const refundTicketList = await Promise.all(
      passengers.map((passenger) => appliedTicket(server, user, orderNo, named[passenger]!.ticketNo)),
    )
    return server.request(user, 'flyOrderRefund', { orderNo, refundTicketList, orderRefundId: number })
  }
  const refused: [Promise<object>, string][] = [
    [change('F20241020', 0), '当前状态不能执行该操作'],
    [change('F20241022', 0, 'Y', { changeReason: '' }), '请求参数有误'],
    [change('F20241022', 0, 'Q'), '改签目标航班票价低于已支付航班'],
    [change('F20241022', 0, 'F'), '超出差旅标准'],
    [change('F20241022', 0, 'Y', { ext: 'PEK.CAN.2024-05-29.XA1601.Y' }), '航班已售完'],
    [change('F20241022', 0, 'Y', { orderChangeId: '' }), '申请单号无效'],
    [change('F20241103', 0), '的机票不能改签'],
    [refund('F20241111', 2), '的机票不能退票'],
    [refund('F20241104', 0), '航班已起飞，不能退款'],
    [refund('F20241110', 1, 4), '存在不同的改签轨迹'],
    [refund('F20241022'), '请求参数有误'],
  ]
  for (const [answer, words] of refused)
    expect(await answer, words).toMatchObject({ retCode: '400', retMsg: expect.stringMatching(words) })
  expect(await change('F20241104', 1), 'after a change that failed').toMatchObject({ retCode: '200' })
})

// What is right here is as long, or as much, as it may be.
const line = {
  reimItem: '20',
  reimAmount: 999_999_999,
  lineDate: '2024-05-18',
  retinues: [{ userId: user }],
  startPoint: text(20),
  hotelName: text(50),
  merchantName: text(25),
  remarks: text(200),
}
const traveller = {
  name: text(200),
  identityNo: 'E00001001',
  phone: '13800001001',
  type: 0,
  identityType: '12',
}
const trip = { tripDir: '1', tripMethod: '1', startTime: '2024-05-28' }
const bad = '请求参数有误'

test.each<[OperationName, object, Record<string, unknown>, string]>([
  ['userEdit', { portraitKey: 'p', jobTitle: text(100), sex: '1' }, { sex: 'x', jobTitle: {} }, bad],
  ['userUpdate', {}, { sex: 'x', documentType: '99', email: undefined }, bad],
  ['flyAddPerson', traveller, { identityType: 'x', type: 7 }, bad],
  ['reimLineAdd', line, { lineType: 'x', reimAmount: '0x10', lineDate: '0001-05-18', reimItem: 'x' }, bad],
  ['reimLineAdd', line, { reimAmount: '1e5' }, bad],
  ['travelAddTrip', [trip], { 0: { ...trip, tripDir: 'x' } }, bad],
  [
    'reimAdd',
    { reimType: '20', customer: text(200), reimLines: [{ lineId: 'X1013' }] },
    { attendNumber: -3.5 },
    bad,
  ],
  [
    'loanAdd',
    {
      loanType: '20',
      loanAmount: 9_999_999_999.99,
      purpose: text(80),
      planRepayDate: '2024-06-20',
      acntDeptId: 'd-21',
    },
    { loanAmount: '0.00' },
    '借款金额必须大于0',
  ],
  [
    'quotaApply',
    { targetQuota: '9999999999.99', remark: text(40) },
    { targetQuota: '0.00' },
    '目标额度必须大于0',
  ],
])('%s with one wrong field changes nothing', async (name, fields, wrong, retMsg) => {
  const server = startTestServer()
  const no = await server.requestData(user, 'serialnoGet')
  const numbers = { loanNo: no, reimNo: no, applyNo: no }
  const profile = name === 'userUpdate' && (await server.requestData(user, 'userGet'))
  const good = Array.isArray(fields) ? fields : { ...numbers, ...profile, ...fields }
  const before = structuredClone(server.world.tables)
  for (const [field, value] of Object.entries(wrong)) {
    const answer = await server.request(user, name, changed(good, field, value))
    expect(answer, field).toMatchObject({ retCode: '400', retMsg })
  }
  expect(server.world.tables).toEqual(before)
  expect(await server.request(user, name, good)).toMatchObject({ retCode: '200' })
})

test('a ticket is changed and given back at the amounts that were read', async () => {
  const server = startTestServer()
  const orderNo = 'F20241022'
  const { passengerInfos } = await server.requestData(user, 'flyOrderGet', { orderNo })
  const { passengers } = await server.requestData(user, 'flyChangeFlight', { orderNo, date: '2024-05-29' })
  const { ext } = passengers[0]!.tgqReasons[0]!.changeFlightSegmentList.find(({ cabin }) => cabin === 'Y')!
  const [first, second] = await Promise.all([
    appliedTicket(server, user, orderNo, passengerInfos[0]!.ticketNo, ext),
    appliedTicket(server, user, orderNo, passengerInfos[1]!.ticketNo),
  ])
  const change = async (fees: object) =>
    server.request(user, 'flyOrderChange', {
      orderNo,
      ext,
      passengers: [{ ...first, ...fees }],
      changeReason: '改期',
      orderChangeId: await server.requestData(user, 'serialnoGet'),
    })
  const refund = async (fees: object) =>
    server.request(user, 'flyOrderRefund', {
      orderNo,
      refundTicketList: [{ ...second, ...fees }],
      orderRefundId: await server.requestData(user, 'serialnoGet'),
    })
  const [changed, refunded] = ['改签费用已变动，请核对后提交', '退款金额已变动，请核对后提交']
  expect(await change({ changePayPrice: 1 })).toMatchObject({ retMsg: changed })
  expect(await change({ changeFee: undefined })).toMatchObject({ retMsg: changed })
  expect(await refund({ refundPrice: Number(second.refundPrice) + 10 })).toMatchObject({ retMsg: refunded })
  expect(await refund({ refundFee: 0 })).toMatchObject({ retMsg: refunded })
  expect([await change({}), await refund({})]).toMatchObject([{ retCode: '200' }, { retCode: '200' }])
})

test('no wrong field brings a booking down', async () => {
  const server = startTestServer()
  const junk = [null, true, {}, [], [null], [[]], '__proto__', 'x'.repeat(3000), -1, 1e308, '2024-02-31']
  const requests: [OperationName, object][] = [
    ['flyOrderCreate', await flightRequest(server, user, { insurance: ['1'] })],
    ['hotelOrderCreate', await hotelRequest(server, user)],
    [
      'hotelSearch',
      {
        arrivalDate: '2024-05-21',
        departureDate: '2024-05-22',
        cityId: '0101',
        position: {},
        sort: '',
        lowRate: 1,
      },
    ],
    ['flyRechCount', { orderId: 'F20241022', operType: '1', ticketNum: '888-2000000500', newFlightInfo: {} }],
    ['flyLowestPrices', { deptCode: 'PEK', arrCode: 'SHA', startDate: '2024-05-21', endDate: '2024-05-22' }],
    ['mealQuery', { areaCode: '110100', keyword: '', meter: 500, orderBy: 1, latitude: 39, longitude: 116 }],
    [
      'queryAllByApp',
      { userName: '', page: 1, reimItem: '30', cityCode: '0101', price: '480.00', deptId: '' },
    ],
    ['costCheck', { reimItem: '11', price: 1, planeSpace: '', userIds: [user] }],
    ['quotaApply', { applyNo: '', targetQuota: '1', remark: 'x', quotaEndDate: '', approverId: '' }],
    ['qrcodePay', { qrCode: 'PAY-M001', billAmount: 1, payAmount: 0.85, payPassword: '246810' }],
    ['personAdd', [{ contactName: '张三', contactMobile: '13800001001' }]],
  ]
  for (const [name, good] of requests) {
    const fields = [
      ...Object.keys(good),
      ...('pnrInfo' in good ? Object.keys(good.pnrInfo!).map((key) => `pnrInfo.${key}`) : []),
    ]
    for (const field of fields)
      for (const value of junk) {
        const { status, retCode } = await server.request(user, name, changed(good, field, value))
        expect({ name, field, value, status }).toEqual({ name, field, value, status: 200 })
        expect(retCode).toMatch(/^\d{3}$/)
      }
  }
})
