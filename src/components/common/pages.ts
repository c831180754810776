// Titles and sample data of the pages in `components/common`. The panel and the tests open the pages with them.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/common/account-info-list': { title: '核算信息', params: { code: 'PROJECT', index: '0' } },
  'components/common/hotel-order': { title: '酒店排序（示例）', isUnreached: true },
  'components/common/hotel-pre': { title: '预订须知（示例）', isUnreached: true },
  'components/common/hotel-pre-info': { title: '预订信息（示例）', isUnreached: true },
  'components/common/hotel-search': { title: '酒店关键字（示例）', isUnreached: true },
  'components/common/over-stand-dialog1': { title: '超标提示（空）', isUnreached: true },
  'components/common/qz-input': { title: '输入框', isUnreached: true },
  'components/common/tab-page': { title: '图标标签页', isUnreached: true },
} satisfies Samples<PagesIn<'common'>>
