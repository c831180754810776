// Titles and sample data of the pages for consumption records. The panel and the tests open the pages with them.
import { CostKind, Payer } from '#domain/codes/lines'
import { dayFromNow as day } from '#domain/dates'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/consume/add-consume': { title: '添加消费记录', params: { showDeleteBox: '1' } },
  'components/consume/consume': { title: '消费记录（空）', isUnreached: true },
  'components/consume/consume-detail': {
    title: '报销明细',
    params: { index: '-2' },
    storage: {
      editor: {
        reimItem: CostKind.meal,
        reimAmount: 86,
        lineDate: day(-3),
        merchantName: '示例餐厅',
        lineType: Payer.person,
        retinues: [{ userId: 'u-1001', userName: '张三' }],
        temReimburseAccountings: [{ accountingTypeName: '项目', accountingName: '项目一' }],
        acntDeptIdName: '产品部',
        fileIds: [],
      },
    },
  },
  'components/consume/consume-list': { title: '消费记录', params: { page: 'xiaofei' } },
} satisfies Samples<PagesIn<'consume'>>
