// Pages that are opened with a record, such as the editor of a contact. The record is in the phone's storage, and the
// page's address names it.
import { expect, test } from 'vitest'
import { pages } from '../../src/components/pages'
import { useApp } from '../use-app'
import { fill, tap, toast, top, waitForIdle, waitForPage } from '../user'

const app = useApp()

test('a page closes if its record isn’t stored, or if its address names another one', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const cases: [name: string, address: string, stored?: string][] = [
    ['消费记录', 'consume/add-consume?lineId=X900266'],
    ['联系人信息', 'personal/add-contact?from=0'],
    ['企业信息', 'personal/add-company?type=1'],
    ['行程', 'travel/add-trip?tripId=J20240101-1&index=0'],
    ['商户信息', 'meal/pay?from=pay'],
    ['差旅补贴', 'expense/edit-travel-allowance?index=0&type=update&detailtype=approval'],
    ['借款申请', 'main/loan-apply?edit=1&type=detail'],
    ['报销申请', 'expense/normal?edit=1&type=list'],
    ['订单信息', 'order/order-confirm?stopNum=0'],
    ['航班信息', 'order/fly-order-apply?stopNum=0'],
    ['消费记录', 'consume/add-consume?index=0&lineId=X900266', 'consume/consume-detail'],
    ['酒店信息', 'hotel/hotel-detail?cityId=1001', 'hotel/hotel-detail'],
    ['酒店信息', 'hotel/room-hotel?roomid=0002', 'hotel/room-hotel'],
    ['酒店信息', 'hotel/hotel-confirm?roomid=0001&planid=P0009', 'hotel/hotel-confirm'],
    // The user has opened another hotel or flight since.
    ['酒店信息', 'hotel/hotel-confirm?roomid=0001&planid=P0002', 'hotel/hotel-detail'],
    ['航班信息', 'order/fly-order-apply?index=0&stopNum=0', 'order/fly-detail'],
    ['消息', 'message/msg-detail?no=M2', 'message/msg-detail'],
  ]
  for (const [name, address, stored] of cases) {
    await page.evaluate(
      (records) => {
        for (const [key, value] of Object.entries(records))
          localStorage[`page.${key}`] = JSON.stringify(value)
      },
      stored ? (pages[`components/${stored}`]!.storage ?? {}) : {},
    )
    await page.goto(`${app.server.address}/?page=components/${address}`)
    await toast(page, `${name}加载失败，请重新打开`)
    await waitForPage(page, 'main-mv')
  }
  await page.close()
})

const record = () => app.server.world.tables.lines.find(({ lineId }) => lineId === 'X1008')!
const contact = () => app.server.world.tables.contacts.find(({ userId }) => userId === 'u-1001')!
test.for([
  {
    name: '消费记录',
    list: 'consume/consume-list?page=xiaofei',
    row: () => '办公费用',
    editor: 'consume/add-consume?index=0&lineId=X1008',
    field: '请输入金额',
    value: '88',
    saved: () => `${record().reimAmount}`,
  },
  {
    name: '联系人信息',
    list: 'personal/contact?from=0',
    row: () => contact().contactName,
    editor: 'personal/add-contact?from=0',
    field: '请输入手机号码',
    value: '13900000088',
    saved: () => contact().contactMobile,
  },
])('after a change is saved, the old record doesn’t open again: $name', async (one) => {
  const page = await app.phone({ user: '1001', page: `components/${one.list}` })
  await tap(page, one.row())
  await waitForPage(page, one.editor.split('?')[0]!)
  // After an update of the client, the editor opens by its address.
  const link = `${app.server.address}/?page=components/${one.editor}`
  await page.goto(link)
  await waitForIdle(page)
  await expect.poll(() => top(page).getByPlaceholder(one.field).inputValue()).not.toBe('')
  await fill(page, one.field, one.value)
  await tap(page, '保存')
  await waitForPage(page, 'main-mv')
  expect(one.saved()).toBe(one.value)

  await page.reload()
  await waitForPage(page, 'main-mv')
  await page.goto(link)
  await toast(page, `${one.name}加载失败，请重新打开`)
  await waitForPage(page, 'main-mv')
  await page.close()
})
