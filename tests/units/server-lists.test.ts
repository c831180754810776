// The work for a list grows with its number of rows, not with the square of it.
import { expect, test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { startTestServer } from './test-server'

const lists: [OperationName, body?: object][] = [
  ['approvalQuery'],
  ['approvalDone'],
  ['busineeRecordMy'],
  ['consumeQueryByMonth'],
  ['countPrs'],
  ['flyInsQuery'],
  ['flyOrderGet', { orderNo: 'F20241020' }],
  ['flyOrderQuery'],
  ['hotelRecordMy'],
  ['loanGet', { loanNo: 'L20240107' }],
  ['loanNotSettleQuery'],
  ['loanQuery'],
  ['managerAssignCount'],
  ['managerQueryCount'],
  ['managerQueryFill'],
  ['matterQuery'],
  ['mealOrderQuery'],
  ['msgQuery'],
  ['msgUnRead'],
  ['msgUserQuery'],
  ['myLoan'],
  ['personQuery'],
  ['queryUnreadCount', { sinceDateTime: '20240101000000' }],
  ['quotaQuery'],
  ['reimCount'],
  ['reimGet', { reimNo: 'R20240101' }],
  ['reimQuery'],
  ['reimRefill', { reimNo: 'R20240105' }],
  ['reimfileQuery'],
  ['reimfileQuery', { reimNo: '0' }],
  ['relationReimQuery', { applyNo: 'L20240107' }],
  ['repayQuery'],
  ['travelList'],
]

/**
 * Returns how many rows the server reads for each list, if all users have `times` as many rows as in the sample data.
 */
async function countReads(times: number): Promise<number[]> {
  const server = startTestServer()
  const { flow, tables } = server.world
  const unchanged = ['companies', 'departments', 'staff', 'frequent', 'quotas']
  let count = 0
  for (const [name, rows] of Object.entries(tables) as [string, object[]][]) {
    if (unchanged.includes(name)) continue
    const text = JSON.stringify(rows)
    for (let copy = 1; copy < times; copy++)
      rows.push(...(JSON.parse(text.replace(/"([A-Z]+\d{4,}[^"]*)"/g, `"$1/${copy}"`)) as object[]))
    const counted = new Proxy(rows, {
      get(rows, key, receiver) {
        if (typeof key === 'string' && /^\d/.test(key)) count++
        return Reflect.get(rows, key, receiver) as unknown
      },
    })
    Object.assign(tables, { [name]: counted })
  }
  for (const { loanNo } of tables.loans.filter(({ loanNo }) => loanNo.includes('/'))) flow.start(loanNo)

  const counts: number[] = []
  for (const [name, body] of lists) {
    count = 0
    await server.requestData('u-1001', name, body)
    await server.requestData('u-1002', name, body).catch(() => {})
    counts.push(count)
  }
  return counts
}

test('four times as many rows cost at most five times as many reads', async () => {
  const [few, many] = [await countReads(3), await countReads(12)]
  const slow = lists.filter((_, index) => many[index]! > 5 * few[index]!)
  expect(slow).toEqual([])
})
