// Pages that stand among the widgets of old, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/common/account-info-list': { title: '核算信息', query: 'code=PROJECT&index=0' },
  'components/common/hotel-order': { title: '酒店排序（示例）' },
  'components/common/hotel-pre': { title: '预订须知（示例）' },
  'components/common/hotel-pre-info': { title: '预订信息（示例）' },
  'components/common/hotel-search': { title: '酒店关键字（示例）' },
  'components/common/over-stand-dialog1': { title: '超标提示（空）' },
  'components/common/qz-input': { title: '输入框' },
  'components/common/tab-page': { title: '图标标签页' },
} satisfies Record<string, SamplePage>
