// Claims, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/expense/bill-list': { title: '相关借款单', query: 'count=1000', storage: { billList: [] } },
  'components/expense/done': { title: '提交成功', query: 'from=1&no=R20240101&type=' },
  'components/expense/edit-travel-allowance': {
    title: '差旅补贴',
    query: 'type=insert',
    storage: { travelAllowanceDetail: {} },
  },
  'components/expense/expense': { title: '报销' },
  'components/expense/expense-detail': { title: '报销详情', query: 'no=R20240101' },
  'components/expense/expense-main': { title: '我的报销', query: 'selected=tab1&count=3' },
  'components/expense/expense-search': { title: '报销列表', query: 'status=0' },
  'components/expense/loan': { title: '冲借款报销（示例）' },
  'components/expense/normal': { title: '报销申请' },
} satisfies Record<string, SamplePage>
