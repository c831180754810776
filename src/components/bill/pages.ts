// Invoices, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/bill/add-bill': { title: '添加发票' },
  'components/bill/bill-add': { title: '发票管家（空）' },
  'components/bill/bill-detail': { title: '发票详情', query: 'from=bill&fileId=I20240101&reimno=0&lineno=0' },
  'components/bill/bill-done': { title: '已关联发票图片' },
  'components/bill/bill-item': { title: '发票图片', query: 'state=0&check=1' },
  'components/bill/bill-main': { title: '发票管理', query: 'check=1' },
  'components/bill/bill-search': { title: '发票管家' },
} satisfies Record<string, SamplePage>
