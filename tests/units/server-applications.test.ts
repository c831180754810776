// Applications from the form to the approval. After each step lists, counts, tasks, history and messages must agree.
import { expect, test } from 'vitest'
import { ClaimState } from '#domain/codes/claims'
import { RepayWay } from '#domain/codes/loans'
import { addRepayment } from '../../server/loans'
import { startTestServer, type TestServer } from './test-server'

// an employee without any data, and the director
const applicant = 'u-1014'
const approver = 'u-1001'

const submitLoan = async (server: TestServer, fields: object = {}) => {
  const loanNo = await server.requestData(applicant, 'serialnoGet')
  const form = {
    loanNo,
    loanType: '20',
    loanAmount: 1000,
    purpose: '备用金',
    planRepayDate: '2024-06-20',
    acntDeptId: 'd-21',
    ...fields,
  }
  return { loanNo, form, response: await server.request(applicant, 'loanAdd', form) }
}

const addRecord = (server: TestServer, fields: object) =>
  server.requestData(applicant, 'reimLineAdd', {
    reimItem: '20',
    reimAmount: 300,
    lineDate: '2024-05-18',
    retinues: [{ userId: applicant }],
    ...fields,
  })

/** Returns what applicant and approver see of an application. */
async function viewOf(server: TestServer, applyNo: string) {
  const tasks = await server.requestData(approver, 'approvalQuery', { limit: 100 })
  const closed = await server.requestData(approver, 'approvalDone', { limit: 100 })
  const count = await server.requestData(approver, 'managerAssignCount')
  expect(count.totalCount).toBe(tasks.totalCount)
  const history = await server.requestData(applicant, 'approvalHistory', { applyNo })
  const messages = await server.requestData(applicant, 'msgUserQuery', { limit: 100 })
  return {
    task: tasks.items.find((row) => row.applyNo === applyNo),
    decided: closed.items.some((row) => row.applyNo === applyNo),
    history: history.map(({ name, approveRet }) => name + approveRet),
    messages: messages.items
      .filter((message) => message.pushMsgExtAttr?.bizNo === applyNo)
      .map((message) => message.msgContent),
  }
}

const decide = (server: TestServer, applyNo: string, attitude: 0 | 1, attitudeDesc = '') =>
  server.request(approver, 'workflowApproval', { applyNo, taskId: '', attitude, attitudeDesc })

test('a loan is approved, paid out, offset by a claim and settled', async () => {
  const server = startTestServer()
  const { loanNo, form, response } = await submitLoan(server)
  expect(response).toMatchObject({ retCode: '200' })
  // After a lost response the client sends the form again. A different form with the same number is an error.
  expect(await server.request(applicant, 'loanAdd', form)).toEqual(response)
  expect(await server.request(applicant, 'loanAdd', { ...form, loanAmount: 2000 })).toMatchObject({
    retMsg: '单号无效或已使用，请重新提交',
  })
  expect(await server.requestData(applicant, 'loanCount')).toMatchObject({ count: 1, loanAmount: 0 })
  expect(await viewOf(server, loanNo)).toMatchObject({
    task: { applyType: '1', taskId: `K${loanNo}-1`, payAmount: 1000, applyUser: { userId: applicant } },
    history: ['部门经理审批', '申请2'],
    messages: [],
  })

  expect(await decide(server, loanNo, 1)).toMatchObject({ retCode: '200', retMsg: '审批成功' })
  expect(await viewOf(server, loanNo)).toEqual({
    task: undefined,
    decided: true,
    history: ['部门经理审批1', '申请2'],
    messages: ['您的借款申请已通过审批'],
  })
  expect(await server.requestData(applicant, 'loanGet', { loanNo })).toMatchObject({
    loanStatus: '24',
    checkBy: approver,
  })
  expect(await server.requestData(applicant, 'myLoan')).toMatchObject({ totalCount: 0 })

  server.wait(60)
  expect(await server.requestData(applicant, 'loanGet', { loanNo })).toMatchObject({
    loanStatus: '32',
    loanBalance: 1000,
  })
  expect(await server.requestData(applicant, 'repayQuery', { state: '1' })).toMatchObject({
    items: [{ loanNo, repayAmount: 1000 }],
  })

  const claim = async (reimAmount: number) => {
    const lineId = await addRecord(server, { reimAmount })
    // Costs that the company has paid don't offset a loan.
    const paid = await addRecord(server, { reimAmount: 50, lineType: '0', remarks: reimAmount })
    const reimNo = await server.requestData(applicant, 'serialnoGet')
    await server.requestData(applicant, 'reimAdd', {
      reimNo,
      reimType: '40',
      reimLines: [{ lineId }, { lineId: paid }],
      loanNos: [loanNo],
    })
    return reimNo
  }
  // After a rejection the loan can be used again, but the claim still shows it.
  const rejected = await claim(1000)
  expect(await server.requestData(applicant, 'myLoan')).toMatchObject({ totalCount: 0 })
  await decide(server, rejected, 0)
  expect(await server.requestData(applicant, 'myLoan')).toMatchObject({
    items: [{ loanNo, loanBalance: 1000 }],
  })
  expect(await server.requestData(approver, 'reimGet', { reimNo: rejected })).toMatchObject({
    loans: [{ loanNo }],
    repayAmount: 1000,
  })

  const first = await claim(400)
  // The claim waits for its second approver, and still reserves its part of the loan.
  server.world.tables.claims.at(-1)!.reimStatus = ClaimState.passedOn
  const second = await claim(700.5)
  expect(await server.requestData(applicant, 'reimGet', { reimNo: second })).toMatchObject({
    repayAmount: 600,
    actualAmount: 100.5,
  })
  // Until they are approved, the claims only reduce the amount that other claims can offset.
  expect(await server.requestData(applicant, 'myLoan')).toMatchObject({ totalCount: 0 })
  expect(await server.requestData(applicant, 'loanGet', { loanNo })).toMatchObject({ loanBalance: 1000 })

  await decide(server, first, 1)
  expect(await server.requestData(applicant, 'loanGet', { loanNo })).toMatchObject({
    loanStatus: '32',
    loanBalance: 600,
  })
  expect((await viewOf(server, second)).task).toMatchObject({ payAmount: 100.5, repayAmount: 600 })
  await decide(server, second, 1)
  expect(await server.requestData(applicant, 'loanGet', { loanNo })).toMatchObject({
    loanStatus: '90',
    loanBalance: 0,
  })
  expect(await server.requestData(applicant, 'repayQueryRepay', { loanNo })).toHaveLength(2)
  expect(await server.requestData(applicant, 'repayQuery', { state: '1' })).toMatchObject({ totalCount: 0 })
  server.wait(60)
  expect(await server.requestData(applicant, 'reimGet', { reimNo: second })).toMatchObject({
    reimStatus: '90',
  })
  expect((await viewOf(server, first)).messages[0], 'nothing is left to pay').toBe(
    '报销已完成，冲抵借款 ￥400.00',
  )
  expect((await viewOf(server, second)).messages[0]).toBe('报销款项已支付，冲抵借款 ￥600.00')
})

test('a claim can only be rejected if the loan that it offsets was repaid in cash meanwhile', async () => {
  const server = startTestServer()
  const cash = { repayNo: 'P1', repayType: RepayWay.cash, repayAmount: 0.01, repayDate: '2024-05-20' }
  addRepayment(server.world, { ...cash, loanNo: 'L20240108' })
  const decide = (attitude: 0 | 1) =>
    server.request('u-1002', 'workflowApproval', { applyNo: 'R20240101', attitude, attitudeDesc: '' })
  expect(await decide(1)).toMatchObject({ retMsg: '借款单L20240108已不能冲抵，请驳回，由申请人重新填报' })
  expect(await decide(0)).toMatchObject({ retCode: '200' })
})

test('a rejected claim is resubmitted and withdrawn, and its records can be used again', async () => {
  const server = startTestServer()
  const travel = { reimItem: '12', reimAmount: 553, startPoint: '北京', endPoint: '上海' }
  const there = await addRecord(server, { ...travel, lineDate: '2024-05-13 8:30:00', tripDir: '1' })
  const back = await addRecord(server, { ...travel, lineDate: '2024-05-16 17:00:00', tripDir: '2' })
  const reimLines = [{ lineId: there }, { lineId: back }]
  const { detail, allowanceAmount } = await server.requestData(applicant, 'reimGetCount', { reimLines })
  expect({ allowanceAmount, detail }).toMatchObject({
    allowanceAmount: 400,
    detail: [{ travelStartTime: '2024-05-13 08:30:00', travelAllewanDays: 4 }],
  })
  const next = await addRecord(server, { ...travel, lineDate: '2024-05-18 08:30:00', tripDir: '1' })
  const mixed = await server.requestData(applicant, 'reimGetCount', {
    reimLines: [{ lineId: next }, { lineId: back }],
  })
  expect(mixed.detail, 'the way back belongs to an earlier trip').toMatchObject([
    { travelStartTime: '2024-05-18 08:30:00', travelBackTime: '', travelAllewanDays: 0 },
  ])
  await server.requestData(applicant, 'reimLineDelete', { lineIds: [next] })

  const submit = async (origApplyNo = '', reimAmount = 1506, allowance = 400) => {
    const reimNo = await server.requestData(applicant, 'serialnoGet')
    const form = {
      reimNo,
      origApplyNo,
      reimType: '10',
      reimLines,
      // the calculated amount, whatever the claimant makes of the allowance
      reimAmount,
      temUserTravelRecords: detail.map((row) => ({ ...row, travelAllewanAmount: allowance })),
      // left over from a claim for a meal with customers
      attendNumber: '六',
    }
    return { reimNo, response: await server.request(applicant, 'reimAdd', form) }
  }
  const countFree = async () => (await server.requestData(applicant, 'managerQueryCount')).totalCount
  const first = (await submit()).reimNo
  expect(await countFree()).toBe(0)
  expect((await submit()).response, 'records of another claim').toMatchObject({
    retMsg: '消费记录已报销或信息不完整，请重新选择',
  })

  // The approver grants a lower allowance, then rejects the claim.
  const { recordId } = (await server.requestData(approver, 'reimGet', { reimNo: first }))
    .userTravelRecords[0]!
  const grant = { recordId, realTravelAllewanAmount: '0' }
  const notSet = { recordId, realTravelAllewanAmount: '' }
  expect(await server.requestData(approver, 'update_allowance_amount', notSet)).toEqual({
    actualAmount: 1506,
  })
  expect(await server.request(applicant, 'update_allowance_amount', grant)).toMatchObject({ retCode: '400' })
  expect(await server.requestData(approver, 'update_allowance_amount', grant)).toEqual({ actualAmount: 1106 })
  // The pages take the number 0 for an amount that isn't set.
  const granted = (await server.requestData(applicant, 'reimGet', { reimNo: first })).userTravelRecords
  expect(granted[0]!.realTravelAllewanAmount).toBe('0')
  await decide(server, first, 0, '请补充说明')
  expect((await viewOf(server, first)).messages).toEqual(['您的报销申请被驳回：请补充说明'])
  expect(await countFree()).toBe(2)

  await server.requestData(applicant, 'reimLineUpdate', {
    ...travel,
    lineId: there,
    reimAmount: 500,
    lineDate: '2024-05-13 08:30:00',
    tripDir: '1',
    retinues: [{ userId: applicant }],
  })
  expect(
    (await server.requestData(applicant, 'reimRefill', { reimNo: first })).reimLines[0]!.reimAmount,
  ).toBe(500)
  expect((await server.requestData(applicant, 'reimGet', { reimNo: first })).reimLines[0]!.reimAmount).toBe(
    553,
  )

  const other = await server.requestData(applicant, 'serialnoGet')
  const single = { reimNo: other, reimType: '40', reimLines: [{ lineId: back }] }
  await server.requestData(applicant, 'reimAdd', single)
  expect(await server.requestData(applicant, 'reimRefill', { reimNo: first })).toMatchObject({
    reimLines: [{ lineId: there }],
    lostLines: [{ lineId: back }],
  })
  expect((await submit(first)).response, 'with a record that another claim has used since').toMatchObject({
    retCode: '400',
  })
  await server.requestData(applicant, 'reimWithDraw', { reimNo: other })

  expect((await submit(first)).response, 'a record has changed since').toMatchObject({
    retMsg: '报销金额已变动，请核对后提交',
  })
  const { reimNo: second } = await submit(first, 1453, 300)
  expect(await server.requestData(applicant, 'reimGet', { reimNo: first })).toMatchObject({
    reimStatus: '95',
    reimLines: [{ reimAmount: 553 }, { reimAmount: 553 }],
  })
  expect(await server.requestData(approver, 'reimGet', { reimNo: second })).toMatchObject({
    lastApply: first,
  })
  expect((await submit(first)).response, 'resubmitted a second time').toMatchObject({
    retMsg: '该申请已重新提交，请在“我的申请”中查看',
  })

  const unread = async () => (await server.requestData(approver, 'msgUnRead')).types.ASSIGNMENT
  const before = await unread()
  expect(await server.request(applicant, 'reimWithDraw', { reimNo: second })).toMatchObject({
    retMsg: '取消成功',
  })
  expect(await unread()).toBe(before - 1)
  expect(await countFree()).toBe(2)
  expect(await viewOf(server, second)).toMatchObject({ task: undefined, history: ['取消申请', '申请2'] })
  expect(await server.requestData(approver, 'reimGet', { reimNo: second })).toMatchObject({
    reimStatus: '95',
  })
  expect(await server.requestData(applicant, 'reimCount')).toEqual({ inPrsCount: 0, inPrsAmount: 0 })
})

test('a trip has all data for its detail page; other matters are approved in the same way', async () => {
  const server = startTestServer()
  const leg = {
    tripDir: '1',
    tripMethod: '1',
    startTime: '2024-05-28',
    startCity: '110100',
    startCityName: '北京市',
    destCity: '310100',
    destCityName: '上海市',
  }
  const { tripId } = await server.requestData(applicant, 'travelAddTrip', [
    leg,
    { ...leg, tripDir: '2', startTime: '2024-05-31' },
  ])
  const matterNo = await server.requestData(applicant, 'serialnoGet')
  await server.requestData(applicant, 'travelAddBusiness', {
    matterNo,
    matterType: '10',
    purpose: '客户拜访',
    loan: '1500.00',
    planRepayDate: '2024-06-20',
    travelTogethers: [{ userId: 'u-1007' }],
    temTravelTrips: tripId.map((id) => ({ tripId: id })),
    accountingCode: ['PJ02', ''],
    acntDeptId: 'd-21',
  })
  // The application has copies of its trips, which later changes don't affect.
  await server.requestData(applicant, 'travelTripUpdate', { ...leg, tripId: tripId[0], destCity: '440100' })
  expect(await server.requestData(approver, 'travelDetail', { matterNo })).toMatchObject({
    loanTotal: 1500,
    temTemTravelTogether: [{ userId: 'u-1007', userName: '周九' }],
    temTravelTrip: [{ destCity: '310100' }, { tripDir: '2' }],
    accounting: [{ accountingTypeName: '项目', accountingCodeName: '项目二' }],
    acntDeptName: '产品部',
  })
  expect(await server.requestData(applicant, 'travelCount')).toEqual({ count: 1 })
  expect((await viewOf(server, matterNo)).task).toMatchObject({ payAmount: 1500, totalAmount: 1500 })
  await decide(server, matterNo, 1)
  expect(await server.requestData(applicant, 'travelList', { status: '90' })).toMatchObject({
    items: [{ matterNo }],
  })
  expect(await server.request(applicant, 'travelWithDraw', { matterNo })).toMatchObject({
    retMsg: '该申请已有审批人处理，不能取消',
  })

  // The loan that was approved with the trip is paid like any other.
  const [loan] = (await server.requestData(applicant, 'loanQuery', { state: '1' })).items
  expect(loan).toMatchObject({
    loanStatus: '24',
    loanType: '10',
    loanTotal: 1500,
    purpose: '客户拜访',
    planRepayDate: '2024-06-20',
    goTime: '2024-05-28',
    returnTime: '2024-05-31',
    startCity: '北京市',
    destCity: '上海市',
    retinues: [{ userId: 'u-1007' }],
    acntDeptName: '产品部',
    checkBy: approver,
  })
  const { loanNo } = loan!
  expect(await server.requestData(approver, 'loanGet', { loanNo })).toMatchObject({ loanTotal: 1500 })
  expect(await viewOf(server, loanNo)).toMatchObject({
    decided: false,
    history: ['部门经理审批1', '申请2'],
  })
  server.wait(60)
  expect(await server.requestData(applicant, 'myLoan')).toMatchObject({
    items: [{ loanNo, loanBalance: 1500 }],
  })

  const other = await server.requestData(applicant, 'serialnoGet')
  await server.requestData(applicant, 'matterAdd', {
    matterNo: other,
    matterType: '30',
    matterAmount: 0.5,
    applyDesc: '',
  })
  expect((await viewOf(server, other)).task).toMatchObject({ applyType: '3', totalAmount: 0.5 })
  expect(await server.request(approver, 'matterApproval', { applyNo: other, attitude: '0' })).toMatchObject({
    retMsg: '审批已驳回',
  })
  expect(await server.requestData(applicant, 'matterQuery', { state: '3' })).toMatchObject({
    items: [{ matterNo: other }],
  })
})

test('records are filtered by the date of the expense in each sort order', async () => {
  const server = startTestServer()
  await addRecord(server, { lineDate: '2024-05-02' })
  await addRecord(server, { lineDate: '2024-05-03' })
  const period = { startDate: '2024-05-02', endDate: '2024-05-02' }
  for (const sort of ['', '1', '2'])
    expect(
      await server.requestData(applicant, 'consumeQueryByMonth', { ...period, sort }),
      sort,
    ).toMatchObject({
      totalCount: 1,
    })
})

test('an expense for a colleague who has left can be edited and claimed, but not a new one', async () => {
  const server = startTestServer()
  const { tables } = server.world
  const retinues = [{ userId: applicant }, { userId: 'u-1006', userName: '孙八' }]
  const journey = { reimItem: '12', startPoint: '北京', endPoint: '上海', tripDir: '1', retinues }
  const lineId = await addRecord(server, journey)
  tables.staff = tables.staff.filter(({ userId }) => userId !== 'u-1006')
  await expect(addRecord(server, { ...journey, reimAmount: 1 })).rejects.toThrow(
    '孙八已不在本公司，请重新选择',
  )

  const edited = { ...journey, lineId, reimAmount: 200, lineDate: '2024-05-18 08:30' }
  expect(await server.request(applicant, 'reimLineUpdate', edited)).toMatchObject({ retCode: '200' })
  const reimLines = [{ lineId }]
  const { detail } = await server.requestData(applicant, 'reimGetCount', { reimLines })
  const reimNo = await server.requestData(applicant, 'serialnoGet')
  const claim = { reimNo, reimType: '10', reimLines, retinues, temUserTravelRecords: detail }
  expect(await server.request(applicant, 'reimAdd', claim)).toMatchObject({ retCode: '200' })
})

test("a form can't change what the company has booked in a record, but can add what is missing", async () => {
  const server = startTestServer()
  const booked = server.world.tables.lines.find(({ lineId }) => lineId === 'X1001')!
  const before = { ...booked }
  const change = { reimItem: '12', reimAmount: 1, lineDate: '2024-05-01 09:15:00', lineType: '0' }
  const form = { ...booked, ...change, remarks: '已核对', accountingCode: [] }
  await server.requestData('u-1001', 'reimLineUpdate', form)
  const { reimItem, reimAmount, lineDate, lineType } = before
  expect(booked).toMatchObject({ reimItem, reimAmount, lineDate, lineType, remarks: '已核对' })

  const day = lineDate.slice(0, 10)
  for (const [missing, completed] of [
    [{ lineDate: day }, { reimAmount, lineDate: `${day} 09:15:00` }],
    [
      { lineDate: '', reimAmount: 0, autoStatus: '1' },
      { reimAmount: 1, lineDate: change.lineDate },
    ],
  ] as const) {
    Object.assign(booked, missing)
    await server.requestData('u-1001', 'reimLineUpdate', form)
    expect(booked).toMatchObject({ reimItem, ...completed })
  }
})

test('records are handed over to a colleague all together or not at all, with their pictures', async () => {
  const server = startTestServer()
  const handOver = (lineIds: string[], applyBy = 'u-1010') =>
    server.request('u-1001', 'replaceReim', { lineIds, applyBy })
  const error = { retMsg: '消费记录或代报销人无效，请重新选择' }
  for (const lineIds of [[], ['X1013', 'X10101'], ['X1013', 'XR1011']])
    expect(await handOver(lineIds), lineIds.join()).toMatchObject(error)
  expect(await handOver(['X1013'], 'u-1001'), 'to oneself').toMatchObject(error)
  expect(await handOver(['X1013'], 'u-1039'), 'to another company').toMatchObject(error)

  // The new owner can also complete an incomplete record.
  expect(await handOver(['X1013', 'X1023'])).toMatchObject({ retCode: '200' })
  expect(await handOver(['X1013']), 'again').toMatchObject(error)
  const [month] = (
    await server.requestData('u-1010', 'consumeQueryByMonth', { reimItems: ['20'], limit: 1, page: 2 })
  ).items
  expect(Object.values(month!)[0]).toMatchObject([{ lineId: 'X1013', delegateStatus: '1' }])
  expect((await server.requestData('u-1010', 'reimfileQuery', { reimNo: '0' })).totalCount).toBe(3)
})
