// Titles and sample data of the approval pages. The panel and the tests open the pages with them.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/approval/approval-all': { title: '全部单据', isUnreached: true },
  'components/approval/approval-detail': {
    title: '申请详情（示例）',
    isUnreached: true,
    params: { status: '0' },
  },
  'components/approval/approval-done': { title: '已审批', params: { status: '1' } },
  'components/approval/approval-list': { title: '待审批', params: { status: '0' } },
  'components/approval/approval-main': { title: '我的审批', params: { selected: 'tab0' } },
  'components/approval/test1': { title: '审批试验页一', isUnreached: true },
  'components/approval/test2': { title: '审批试验页二', isUnreached: true },
} satisfies Samples<PagesIn<'approval'>>
