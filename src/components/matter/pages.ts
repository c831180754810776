// Titles and sample data of the pages for matters. The panel and the tests open the pages with them.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/matter/matter-apply': { title: '事项申请', isUnreached: true },
  'components/matter/matter-detail': { title: '事项详情', isUnreached: true, params: { no: 'S20240101' } },
  'components/matter/matter-list': { title: '事项列表', isUnreached: true, params: { status: '0' } },
  'components/matter/matter-main': { title: '事项申请记录', isUnreached: true },
} satisfies Samples<PagesIn<'matter'>>
