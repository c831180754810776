// Access rights: users can't read the data of others, and only the assigned approver can decide on an application.
import { expect, test } from 'vitest'
import { operations, type OperationName } from '#domain/operations'
import { startTestServer } from './test-server'

/** operations that a user may not use with this number, by user */
const foreign: Record<string, [OperationName, string, string][]> = {
  // a colleague, and a companion of the trip
  'u-1006': [
    ['loanGet', 'loanNo', 'L20240101'],
    ['loanWithdraw', 'loanNo', 'L20240101'],
    ['relationReimQuery', 'applyNo', 'L20240107'],
    ['repayQueryRepay', 'loanNo', 'L20240107'],
    ['repayGet', 'repayNo', 'P20240101'],
    ['reimGet', 'reimNo', 'R20240101'],
    ['reimRefill', 'reimNo', 'R20240105'],
    ['reimWithDraw', 'reimNo', 'R20240101'],
    ['travelDetail', 'matterNo', 'T20240101'],
    ['travelWithDraw', 'matterNo', 'T20240101'],
    ['travelTripUpdate', 'tripId', 'TS1011'],
    ['matterGet', 'matterNo', 'S20240101'],
    ['matterWithdraw', 'matterNo', 'S20240101'],
    ['approvalHistory', 'applyNo', 'R20240101'],
    ['reimFileGet', 'fileId', 'I20240101'],
    ['reimDelete', 'fileId', 'I20240106'],
    ['reimLineUpdate', 'lineId', 'X1001'],
    ['msgRead', 'msgId', 'M00001'],
    ['update_allowance_amount', 'recordId', 'TR1011'],
  ],
  // an employee of another company
  'u-1041': [
    ['flyOrderGet', 'orderNo', 'F20241022'],
    ['flyOrderCancel', 'orderNo', 'F20241020'],
    ['flyChangeFlight', 'orderNo', 'F20241022'],
    ['flyRechCount', 'orderId', 'F20241022'],
    ['flyOrderChange', 'orderNo', 'F20241022'],
    ['flyOrderRefund', 'orderNo', 'F20241022'],
    ['flyRechDetail', 'rechNo', 'C20241204'],
    ['flyInsOrderDetail', 'detailId', 'B20241022-1'],
    ['flyInsRefund', 'detailId', 'B20241022-1'],
    ['hotelOrderDetailX', 'affiliateConfirmationId', 'H20241001'],
    ['hotelOrderCancel', 'affiliateConfirmationId', 'H20241001'],
    ['quotaApproval', 'applyNo', 'Q20240101'],
    ['mealDetail', 'orderNo', 'E20240101'],
    ['personUpdate', 'contactId', 'CT1001'],
    ['companyEdit', 'infoId', 'IT1002'],
    ['orgGet', 'orgId', 'o-1'],
  ],
}

test('the number of another user gets the same response as an unknown one', async () => {
  const server = startTestServer()
  for (const [user, numbers] of Object.entries(foreign))
    for (const [name, field, number] of numbers)
      for (const no of [number, 'X00000000', ''])
        expect(
          await server.request(user, name, { [field]: no, date: '2024-05-29' }),
          `${name} ${no}`,
        ).toEqual({
          status: 200,
          retCode: '400',
          retMsg: '单据不存在或无权查看',
        })
  // Deleting succeeds for both, as it must when the client retries after a lost response.
  const { lines } = server.world.tables
  const remove = (lineId: string) => server.request('u-1006', 'reimLineDelete', { lineIds: [lineId] })
  expect(await remove('X1001')).toEqual(await remove('X00000000'))
  expect(server.world.tables.lines).toEqual(lines)
  expect(await server.request('u-1041', 'userGet', { userId: 'u-1001' })).toMatchObject({ retCode: '400' })
  expect(await server.requestData('u-1006', 'loanNotSettleQuery', { applyBy: 'u-1001' })).toMatchObject([
    { loanNo: 'L20240201' },
  ])
  const { passengerInfos } = await server.requestData('u-1001', 'flyOrderGet', { orderNo: 'F20241022' })
  const { passengerId, ticketNo } = passengerInfos[0]!
  expect(await server.requestData('u-1041', 'getRechHis', { passengerId })).toEqual([])
  expect(await server.requestData('u-1041', 'flyInsDetail', { ticketNo })).toEqual([])
})

test('an approver can read the other loans of an applicant who has left the company', async () => {
  const server = startTestServer()
  const { tables } = server.world
  tables.staff = tables.staff.filter(({ userId }) => userId !== 'u-1006')
  const rows = await server.requestData('u-1001', 'loanNotSettleQuery', { loanApplyNo: 'L20240201' })
  expect(rows).toEqual([])
})

test('passengers and guests may read an order, but not cancel it', async () => {
  const server = startTestServer()
  await server.requestData('u-1011', 'flyOrderGet', { orderNo: 'F20241022' })
  const stay = { affiliateConfirmationId: 'H20241001' }
  await server.requestData('u-1006', 'hotelOrderDetailX', stay)
  expect(await server.request('u-1006', 'hotelOrderCancel', stay)).toMatchObject({ retCode: '400' })
})

test('nothing can be withdrawn after a decision, and no inactive policy refunded', async () => {
  const server = startTestServer()
  const decided = '该申请已有审批人处理，不能取消'
  const late: [OperationName, object, string][] = [
    ['flyOrderCancel', { orderNo: 'F20241107' }, decided],
    ['travelWithDraw', { matterNo: 'T20240102' }, decided],
    ['flyInsRefund', { detailId: 'B20241025-1' }, '当前状态不能执行该操作'],
  ]
  for (const [name, body, retMsg] of late)
    expect(await server.request('u-1001', name, body), name).toMatchObject({ retCode: '400', retMsg })
})

test('later approvers can read an application and what belongs to it, companions can not', async () => {
  const server = startTestServer()
  const canRead = async (userId: string, name: OperationName, field: string, no: string) =>
    (await server.request(userId, name, { [field]: no })).retCode === '200'
  expect(await canRead('u-1004', 'loanGet', 'loanNo', 'L20240102'), 'second approver').toBe(true)
  expect(await canRead('u-1002', 'loanGet', 'loanNo', 'L20240116'), 'the earlier application').toBe(true)
  expect(await canRead('u-1005', 'loanGet', 'loanNo', 'L20240107'), 'a loan offset by a claim').toBe(true)
  expect(await canRead('u-1006', 'travelDetail', 'matterNo', 'T20240101'), 'companion').toBe(false)
})

test('only the approver of an open task can decide, and only once', async () => {
  const server = startTestServer()
  const decide = (userId: string, body: object) =>
    server.request(userId, 'workflowApproval', { attitude: 1, ...body })
  const open = { applyNo: 'L20240101', taskId: 'KL20240101-1' }
  const noTask = { retMsg: '该审批任务不存在或已处理' }
  const refused: [string, object, object][] = [
    ['u-1001', open, noTask],
    ['u-1004', open, noTask],
    ['u-1002', { ...open, taskId: 'KL20240115-1' }, noTask],
    ['u-1002', { applyNo: 'L20240102', taskId: 'KL20240102-1' }, noTask],
    ['u-1002', { applyNo: 'L20249999' }, noTask],
    ['u-1002', { ...open, attitude: 2 }, { retMsg: '请求参数有误' }],
    ['u-1002', { ...open, attitudeDesc: '长'.repeat(201) }, { retMsg: '审批意见不能超过200个字' }],
    [
      'u-1002',
      { applyNo: 'R20240101', temUserTravelRecords: [{ recordId: 'TR2011', realTravelAllewanAmount: 1 }] },
      { retMsg: '请求参数有误' },
    ],
  ]
  for (const [userId, body, error] of refused)
    expect(await decide(userId, body), JSON.stringify(body)).toMatchObject(error)
  const responses = await Promise.all([decide('u-1002', open), decide('u-1002', open)])
  expect(responses.map(({ retCode }) => retCode).sort()).toEqual(['200', '400'])
})

test('without a session a user can only sign in', async () => {
  const server = startTestServer()
  const names = Object.keys(operations) as OperationName[]
  const open: string[] = []
  for (const name of names) {
    const { status } = await server.send('unknown', name)
    expect([200, 401], name).toContain(status)
    if (status === 200) open.push(name)
  }
  expect(open.sort()).toEqual(['captchaGet', 'login'])
})

test('files are visible to their owner and to readers of their claim', async () => {
  const server = startTestServer()
  const fetchFile = async (userId: string | undefined, key: string) => {
    const token = userId ? server.world.sessions.open(userId) : ''
    const path = `/platform-fastdfs/sys/file/getFileStream4Master?groupId=${key}`
    return (await server.app.request(path, { headers: { 'x-auth-token': token } })).status
  }
  expect(await fetchFile(undefined, 'ad-1')).toBe(401)
  expect(await fetchFile('u-1006', 'ad-1')).toBe(200)
  expect(await fetchFile('u-1001', 'bill-4')).toBe(200)
  expect(await fetchFile('u-1002', 'bill-4'), 'in a claim that this user has approved').toBe(200)
  expect(await fetchFile('u-1002', 'bill-5'), 'in a record without a claim').toBe(404)
  expect(await fetchFile('u-1006', 'bill-4')).toBe(404)
  expect(await fetchFile('u-1001', '../server/main.ts')).toBe(404)
})
