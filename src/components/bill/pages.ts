// Titles and sample data of the invoice pages. The panel and the tests open the pages with them.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/bill/add-bill': { title: '添加发票' },
  'components/bill/bill-add': { title: '发票管家（空）', isUnreached: true },
  'components/bill/bill-detail': {
    title: '发票详情',
    params: { from: 'bill', fileId: 'I20240101', reimno: '0', lineno: '0' },
  },
  'components/bill/bill-done': { title: '已关联发票图片', isUnreached: true },
  'components/bill/bill-item': { title: '发票图片', params: { state: '0', check: '1' } },
  'components/bill/bill-main': { title: '发票管理', params: { check: '1' } },
  'components/bill/bill-search': { title: '发票管家' },
} satisfies Samples<PagesIn<'bill'>>
