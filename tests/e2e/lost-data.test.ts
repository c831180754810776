// Data that a page loads by itself, besides its main data. If one response is lost, the page loads the data again, and
// the user needn't do anything.
import { test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { useApp } from '../use-app'
import { simulate, waitForRepayDate, waitForText } from '../user'

const app = useApp()

test.for<[address: string, operation: OperationName, text: string]>([
  ['main/main-mv', 'areaQuery', '成都市'],
  ['main/loan', 'repayQuery', '更多'],
  ['main/loan-detail?no=L20240101', 'loanNotSettleQuery', '待还款借款单'],
  ['order/fly-order', 'flyCitySearch', '成都'],
  ['personal/main', 'userGet', '张三'],
])('%s shows the data of %s after one lost response', async ([address, operation, text]) => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await simulate(page, { location: { city: '成都市', lat: 30.66, lon: 104.07 } })
  await page.goto(app.server.address)
  await waitForText(page, '成都市')
  app.server.injectFault(operation, { status: 502, times: 1 })
  await page.goto(`${app.server.address}/?page=components/${address}`)
  await waitForText(page, text)
  await page.close()
})

test('the loan form shows its repayment date after one lost response', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault('configQuery', { status: 502, times: 1 })
  await page.goto(`${app.server.address}/?page=components/main/loan-apply`)
  await waitForRepayDate(page)
  await page.close()
})
