// Taps entries of the home pages, one after the other. Each must open its page, with the right tab, and Back must lead
// to the same home page again.
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import { back, top, waitForIdle } from '../user'

/** for each home page: the pages that its entries open, by the entry's text */
const homes: Record<string, Record<string, string>> = {
  'main/business': {
    '餐 饮': 'meal/main',
    '酒 店': 'hotel/hotel-index',
    '机 票': 'order/fly-order',
    '用 车': 'main/unopen',
  },
  'main/manager': {
    出差申请: 'travel/travel-apply',
    报销申请: 'expense/normal',
    借款申请: 'main/loan-apply',
    消费记录: 'consume/consume-list',
    审批授权: 'approval/approval-list',
    高铁火车: 'consume/consume-list',
  },
  'personal/main': {
    张三: 'personal/my-info',
    机票: 'personal/order/fly-main-order',
    酒店: 'personal/order/hotel-main-order',
    餐饮: 'personal/order/meal-order',
    保险: 'personal/order/ins-main-order',
    借款: 'main/loan-main',
    报销: 'expense/expense-main',
    出差: 'travel/travel-main',
    消费标准: 'personal/travel-standard',
    企业名片: 'personal/my-card',
    我的发票: 'bill/bill-search',
    设置: 'personal/my-settings',
  },
  'main/home': {
    发票管家: 'bill/bill-search',
    消费记录: 'consume/consume-list',
    审批管理: 'approval/approval-list',
    借款申请: 'main/loan-apply',
    报销申请: 'expense/normal',
    出差申请: 'travel/travel-apply',
    借款查询: 'main/loan-main',
    报销查询: 'expense/expense-main',
    出差查询: 'travel/travel-main',
    飞机票: 'order/fly-order',
    酒店: 'hotel/hotel-index',
    火车票: 'main/unopen',
    出租车: 'main/unopen',
  },
  'main/index': {
    公司借款: 'main/loan',
    事项申请: 'matter/matter-apply',
    报销申请: 'expense/normal',
    发票管理: 'bill/bill-main',
    当前报销单据: 'expense/expense-main',
    待审批单据: 'approval/approval-list',
    待还款单据: 'main/repay-list',
  },
}

const app = useApp()
let phone: Page
let errors: string[]
beforeAll(async () => {
  phone = await app.phone({ user: '1001', page: 'components/main/unopen' })
  errors = pageErrors(phone)
})

test.for(Object.entries(homes))('%s', async ([home, entries]) => {
  const waitForPage = (path: string) => top(phone).locator(`[data-page="components/${path}"]`).waitFor()
  await phone.goto(`${app.server.address}/?page=components/${home}`)
  for (const [caption, path] of Object.entries(entries)) {
    await waitForIdle(phone)
    await top(phone).getByRole('button', { name: caption }).first().click()
    await waitForPage(path)
    await back(phone)
    await waitForPage(home)
  }
  expect(errors.splice(0)).toEqual([])
})
