// Responses agree with each other: counts with lists, and tasks and messages with the records that they open.
import { expect, test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { startTestServer } from './test-server'

const everything = { limit: 1000, pageSize: 1000 }

test.each(['u-1001', 'u-1002', 'u-1004', 'u-1009', 'u-1010'])(
  'the counts of %s match the lists',
  async (user) => {
    const server = startTestServer()
    const counts: [OperationName, string, OperationName, object][] = [
      ['managerAssignCount', 'totalCount', 'approvalQuery', {}],
      ['countPrs', 'assignmentCount', 'approvalQuery', {}],
      ['countPrs', 'reimPrsCount', 'reimQuery', { state: '1' }],
      ['reimCount', 'inPrsCount', 'reimQuery', { state: '1' }],
      ['loanCount', 'count', 'loanQuery', { state: '1' }],
      ['countPrs', 'repayPrsCount', 'repayQuery', { state: '1' }],
      ['loanCount', 'repayingCount', 'repayQuery', { state: '1' }],
      ['travelCount', 'count', 'travelList', { status: '20' }],
      ['managerQueryCount', 'totalCount', 'consumeQueryByMonth', {}],
      ['flyQueryCount', 'processingCount', 'flyOrderQuery', { state: '1' }],
      ['flyQueryCount', 'completeCount', 'flyOrderQuery', { state: '2' }],
      ['hotelQueryCount', 'processingCount', 'hotelRecordMy', { state: '1' }],
      ['hotelQueryCount', 'completeCount', 'hotelRecordMy', { state: '2' }],
      ['flyInsCount', 'completeCount', 'flyInsQuery', { state: '2' }],
    ]
    const numberIn = async (name: OperationName, field: string, body: object = {}) =>
      ((await server.requestData(user, name, body)) as Record<string, number>)[field]
    for (const [count, field, list, body] of counts)
      expect(await numberIn(count, field), `${count}.${field}`).toBe(await numberIn(list, 'totalCount', body))

    const kinds = { bizTypes: ['ASSIGNMENT', 'APPLY_PROGRESS', 'SYS'] }
    const { items } = await server.requestData(user, 'msgUserQuery', { ...everything, ...kinds })
    const unread = items.filter(({ msgReadStatus }) => msgReadStatus === '0')
    expect((await server.requestData(user, 'msgUnRead')).unReadCount).toBe(unread.length)
  },
)

test('every task and message leads to a record that its user may read', async () => {
  const server = startTestServer()
  const details: Record<string, [OperationName, string]> = {
    LOAN: ['loanGet', 'loanNo'],
    REIM: ['reimGet', 'reimNo'],
    MATTER: ['travelDetail', 'matterNo'],
    QUOTA: ['quotaApproval', 'applyNo'],
    FLIGHT: ['flyOrderGet', 'orderNo'],
    FLIGHT_CHANGE: ['flyRechDetail', 'rechNo'],
    HOTEL: ['hotelOrderDetailX', 'affiliateConfirmationId'],
  }
  for (const user of ['u-1001', 'u-1002', 'u-1003', 'u-1004', 'u-1008']) {
    const { items } = await server.requestData(user, 'msgUserQuery', everything)
    for (const { pushMsgExtAttr: target, msgContent } of items) {
      if (!target?.bizNo) continue
      const [name, field] = details[target.subType]!
      await server
        .requestData(user, name, { [field]: target.bizNo })
        .catch(() => expect.fail(`${user}: ${msgContent}`))
    }
    const tasks = await server.requestData(user, 'approvalQuery', everything)
    for (const { applyNo } of tasks.items) {
      const [open] = await server.requestData(user, 'approvalHistory', { applyNo })
      expect(open, applyNo).toMatchObject({ approveRet: '', endTime: '', deleteReason: '0' })
    }
  }
})

test('deciding a task marks its message as read', async () => {
  const server = startTestServer()
  const approver = 'u-1002'
  const unread = async () => (await server.requestData(approver, 'msgUnRead')).types.ASSIGNMENT
  const { items } = await server.requestData(approver, 'msgUserQuery', {
    ...everything,
    bizTypes: ['ASSIGNMENT'],
  })
  const message = items.find(
    ({ msgReadStatus, pushMsgExtAttr }) => msgReadStatus === '0' && pushMsgExtAttr?.subType === 'LOAN',
  )!
  const before = await unread()
  const decision = { taskId: '', attitude: 1, attitudeDesc: '' }
  await server.requestData(approver, 'workflowApproval', {
    ...decision,
    applyNo: message.pushMsgExtAttr!.bizNo,
  })
  expect(await unread()).toBe(before - 1)
})
