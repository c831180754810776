// Errors and their messages. A request that fails changes nothing, and its application number can be used again.
import { expect, test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { flightRequest, hotelRequest, ticketWithFees } from './server-bookings'
import { startTestServer } from './test-server'

const user = 'u-1001'

const text = (length: number) => '长'.repeat(length)

/** Returns a copy with another value in one field, such as "pnrInfo.parPrice". */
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

test('a flight order with one wrong field fails', async () => {
  const server = startTestServer()
  const valid = await flightRequest(server, user)
  const firstClass = await flightRequest(server, user, { cabin: 3 })
  const forbidden = await flightRequest(server, user, { passengers: ['u-1007'] })
  const overStandard = await flightRequest(server, user, { passengers: ['u-1006'] })
  const outsider = { ...valid.pnrInfo.passengers[0], userId: 'u-1040' }
  const refused: [object, string][] = [
    [changed(valid, 'pnrInfo.segments', []), '请求参数有误'],
    [changed(valid, 'pnrInfo.passengers', []), '请求参数有误'],
    [changed(valid, 'pnrInfo.passengers', [outsider]), `${outsider.name}已不在本公司，请重新选择`],
    [changed(valid, 'ext', 'PEK.SHA.2024-05-19.XA1303'), '航班已售完，请重新查询'],
    [changed(valid, 'ext', 'PEK.SHA.2025-02-30.XA1303'), '航班已售完，请重新查询'],
    [changed(valid, 'ext', valid.ext.replace('2024-05-23', '2024-05-23 10:00')), '航班已售完，请重新查询'],
    [changed(valid, 'cabinExt', 'Z'), '航班已售完，请重新查询'],
    [changed(valid, 'pnrInfo.parPrice', 1), '票价已变动，请重新查询'],
    [changed(valid, 'pnrInfo.segments.0.depTime', '05:50'), '航班时刻已变动，请重新查询'],
    [
      changed(valid, 'pnrInfo.passengers.0.identityNo', '999999200001010010'),
      '张三的证件信息已变动，请删除后重新添加',
    ],
    [forbidden, `${server.world.org.userName('u-1007')}超出消费标准，不可预订`],
    [overStandard, '请填写超标原因'],
    [firstClass, '请填写超标原因'],
    [changed(valid, 'accountingCode', ['PJ99']), '核算信息已停用，请重新选择'],
    [changed(valid, 'accountingCode', ['HT01', 'PJ09']), '项目“停用项目”已停用，请重新选择'],
    [changed(valid, 'acntDeptId', 'd-61'), '费用部门已停用，请重新选择'],
    [changed(valid, 'orderNo', ''), '单号无效或已使用，请重新提交'],
    [
      changed(valid, 'orderNo', await server.requestData('u-1002', 'serialnoGet')),
      '单号无效或已使用，请重新提交',
    ],
  ]
  const { totalCount } = await server.requestData(user, 'flyOrderQuery')
  for (const [order, retMsg] of refused)
    expect(await server.request(user, 'flyOrderCreate', order), retMsg).toMatchObject({
      retCode: '400',
      retMsg,
    })
  expect((await server.requestData(user, 'flyOrderQuery')).totalCount).toBe(totalCount)
  expect(await server.requestData(user, 'flyOrderCreate', valid)).toBe(valid.orderNo)
  await server.requestData(user, 'flyOrderCreate', { ...firstClass, overProfDesc: text(200) })
  const lastDay = await flightRequest(server, user, { date: '2024-08-18' })
  expect(
    await server.request(user, 'flyOrderCreate', changed(lastDay, 'ext', 'PEK.SHA.2024-08-19.XA1303')),
  ).toMatchObject({ retMsg: '航班已售完，请重新查询' })
  await server.requestData(user, 'flyOrderCreate', lastDay)
})

test('a hotel order with one wrong field fails', async () => {
  const server = startTestServer()
  const valid = await hotelRequest(server, user)
  const forbidden = await hotelRequest(server, user, { guests: ['u-1007'] })
  const refused: [object, string][] = [
    [changed(valid, 'ratePlanId', 'P0099'), '房型已售完，请重新查询'],
    [changed(valid, 'departureDate', valid.arrivalDate), '房型已售完，请重新查询'],
    [changed(valid, 'numberOfRooms', 0), '请求参数有误'],
    [changed(valid, 'latestArrivalTime', ''), '请求参数有误'],
    [changed(valid, 'latestArrivalTime', '2024-05-20 08:00'), '最晚到店时间已过，请重新选择'],
    [changed(valid, 'numberOfRooms', 10), '一个订单最多预订9间房'],
    [changed(valid, 'departureDate', '2024-09-01'), '一次最多查询90晚，请减少入住天数'],
    [changed(valid, 'numberOfRooms', 2), '请至少添加2个入住人'],
    [changed(valid, 'totalPrice', valid.totalPrice - 0.02), '房价已变动，请重新查询'],
    [forbidden, `${server.world.org.userName('u-1007')}超出消费标准，不可预订`],
    [await hotelRequest(server, user, { plan: 'P0021' }), '请填写超标原因'],
    [changed(valid, 'affiliateConfirmationId', 'H20241001'), '单号无效或已使用，请重新提交'],
  ]
  for (const [order, retMsg] of refused)
    expect(await server.request(user, 'hotelOrderCreate', order), retMsg).toMatchObject({
      retCode: '400',
      retMsg,
    })
  // The client multiplies without rounding.
  const sum = valid.totalPrice + 0.0000001
  await server.requestData(user, 'hotelOrderCreate', changed(valid, 'totalPrice', sum))
  // The largest possible order.
  const guests = Array.from({ length: 9 }, (_, at) => `u-10${at + 10}`)
  const largest = { rooms: 9, guests, departureDate: '2024-08-19' }
  await server.requestData(user, 'hotelOrderCreate', await hotelRequest(server, user, largest))
})

test('changes and refunds that are not allowed fail', async () => {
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
      passengers: [await ticketWithFees(server, user, orderNo, ticketNo, ext)],
      changeReason: '改期',
      orderChangeId: number,
      ...fields,
    })
  }
  const refund = async (orderNo: string, ...passengers: number[]) => {
    const travellers = await tickets(orderNo)
    const refundTicketList = await Promise.all(
      passengers.map((passenger) => ticketWithFees(server, user, orderNo, travellers[passenger]!.ticketNo)),
    )
    return server.request(user, 'flyOrderRefund', { orderNo, refundTicketList, orderRefundId: number })
  }
  const refused: [Promise<object>, string][] = [
    [change('F20241020', 0), '当前状态不能执行该操作'],
    [change('F20241022', 0, 'Y', { changeReason: '' }), '请求参数有误'],
    [change('F20241022', 0, 'Q'), '改签目标航班票价低于已支付航班'],
    [change('F20241022', 0, 'F'), '超出消费标准'],
    [change('F20241022', 0, 'Y', { ext: 'PEK.CAN.2024-05-29.XA1601.Y' }), '航班已售完'],
    [change('F20241022', 0, 'Y', { flights: [{ depTime: '0640' }] }), '航班时刻已变动，请重新选择目标航班'],
    [change('F20241022', 0, 'Y', { orderChangeId: '' }), '单号无效'],
    [change('F20241103', 0), '的机票不能改签'],
    [refund('F20241111', 2), '的机票不能退票'],
    [refund('F20241104', 0), '航班已起飞，不能退款'],
    [refund('F20241110', 1, 4), '存在不同的改签轨迹'],
    [refund('F20241022'), '请求参数有误'],
  ]
  for (const [response, message] of refused)
    expect(await response, message).toMatchObject({ retCode: '400', retMsg: expect.stringMatching(message) })
  expect(await change('F20241104', 1), 'after a change that failed').toMatchObject({ retCode: '200' })
})

// The valid values here are as long, or as high, as they may be.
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
  const valid = Array.isArray(fields) ? fields : { ...numbers, ...profile, ...fields }
  const before = structuredClone(server.world.tables)
  for (const [field, value] of Object.entries(wrong)) {
    const response = await server.request(user, name, changed(valid, field, value))
    expect(response, field).toMatchObject({ retCode: '400', retMsg })
  }
  expect(server.world.tables).toEqual(before)
  expect(await server.request(user, name, valid)).toMatchObject({ retCode: '200' })
})

test('a ticket is changed and refunded only at the amounts that the user has seen', async () => {
  const server = startTestServer()
  const orderNo = 'F20241022'
  const { passengerInfos } = await server.requestData(user, 'flyOrderGet', { orderNo })
  const { passengers } = await server.requestData(user, 'flyChangeFlight', { orderNo, date: '2024-05-29' })
  const { ext } = passengers[0]!.tgqReasons[0]!.changeFlightSegmentList.find(({ cabin }) => cabin === 'Y')!
  const [first, second] = await Promise.all([
    ticketWithFees(server, user, orderNo, passengerInfos[0]!.ticketNo, ext),
    ticketWithFees(server, user, orderNo, passengerInfos[1]!.ticketNo),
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
  const [changeError, refundError] = ['改签费用已变动，请核对后提交', '退款金额已变动，请核对后提交']
  expect(await change({ changePayPrice: 1 })).toMatchObject({ retMsg: changeError })
  expect(await change({ changeFee: undefined })).toMatchObject({ retMsg: changeError })
  expect(await refund({ refundPrice: Number(second.refundPrice) + 10 })).toMatchObject({
    retMsg: refundError,
  })
  expect(await refund({ refundFee: 0 })).toMatchObject({ retMsg: refundError })
  expect([await change({}), await refund({})]).toMatchObject([{ retCode: '200' }, { retCode: '200' }])
})

test('no wrong field crashes a booking', async () => {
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
  for (const [name, valid] of requests) {
    const fields = [
      ...Object.keys(valid),
      ...('pnrInfo' in valid ? Object.keys(valid.pnrInfo!).map((key) => `pnrInfo.${key}`) : []),
    ]
    for (const field of fields)
      for (const value of junk) {
        const { status, retCode } = await server.request(user, name, changed(valid, field, value))
        expect({ name, field, value, status }).toEqual({ name, field, value, status: 200 })
        expect(retCode).toMatch(/^\d{3}$/)
      }
  }
})
