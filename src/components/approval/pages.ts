// Approvals, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/approval/approval-all': { title: '全部单据' },
  'components/approval/approval-detail': { title: '申请详情（示例）', query: 'status=0' },
  'components/approval/approval-done': { title: '已审批', query: 'status=1' },
  'components/approval/approval-list': { title: '待审批', query: 'status=0' },
  'components/approval/approval-main': { title: '我的审批', query: 'selected=tab0' },
  'components/approval/test1': { title: '审批试验页一' },
  'components/approval/test2': { title: '审批试验页二' },
} satisfies Record<string, SamplePage>
