// Consumption records, opened by themselves.
import type { SamplePage } from '@/phone'
import { dayFromNow as day } from '@/shared/utils/dates'

export default {
  'components/consume/add-consume': { title: '添加消费记录', query: 'showDeleteBox=1' },
  'components/consume/consume': { title: '消费记录（空）' },
  'components/consume/consume-detail': {
    title: '报销明细',
    query: 'index=-2',
    storage: {
      editor: { itemType: '20', amount: 86, startDate: day(-3), salername: '示例餐厅', retinues: [] },
    },
  },
  'components/consume/consume-list': { title: '消费记录', query: 'page=xiaofei' },
} satisfies Record<string, SamplePage>
