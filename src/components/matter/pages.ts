// Matters, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/matter/matter-apply': { title: '事项申请' },
  'components/matter/matter-detail': { title: '事项详情', query: 'no=S20240101' },
  'components/matter/matter-list': { title: '事项列表', query: 'status=0' },
  'components/matter/matter-main': { title: '事项申请记录' },
} satisfies Record<string, SamplePage>
