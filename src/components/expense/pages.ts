// Titles and sample data of the claim pages. The panel and the tests open the pages with them.
import { ApplicationSent } from '@/between-pages/codes'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/expense/bill-list': {
    title: '相关借款单',
    params: { count: '1000' },
    storage: { billList: [] },
  },
  'components/expense/done': {
    title: '提交成功',
    params: { from: ApplicationSent.claim, no: 'R20240101', type: '' },
  },
  'components/expense/edit-travel-allowance': {
    title: '差旅补贴',
    params: { type: 'insert' },
    storage: { travelAllowanceDetail: {} },
  },
  'components/expense/expense': { title: '报销', isUnreached: true },
  'components/expense/expense-detail': { title: '报销详情', params: { no: 'R20240101' } },
  'components/expense/expense-main': { title: '我的报销', params: { selected: 'tab1', count: '3' } },
  'components/expense/expense-search': { title: '报销列表', params: { status: '0' } },
  'components/expense/loan': { title: '冲借款报销（示例）', isUnreached: true },
  'components/expense/normal': { title: '报销申请' },
} satisfies Samples<PagesIn<'expense'>>
