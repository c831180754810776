// Titles and sample data of the trip pages. The panel and the tests open the pages with them.
import { CityFor } from '@/between-pages/codes'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/travel/add-person': {
    title: '选择同事（旧版）',
    isUnreached: true,
    params: { type: 'travel', me: '1' },
  },
  'components/travel/add-travel': { title: '添加行程（示例）', isUnreached: true },
  'components/travel/add-trip': { title: '添加行程', params: { from: 'add' }, storage: { tripList: [] } },
  'components/travel/change-ticket': { title: '改签申请（示例）', isUnreached: true },
  'components/travel/city-list': { title: '选择城市', params: { from: CityFor.start } },
  'components/travel/common-user': {
    title: '选择同事',
    params: { type: 'travel', me: '1' },
    storage: { checkedUserList: [] },
  },
  'components/travel/org': {
    title: '同事通讯录',
    params: { type: 'travel', me: '1' },
    storage: { checkedUserList: [] },
  },
  'components/travel/travel-apply': { title: '出差申请' },
  'components/travel/travel-detail': { title: '出差详情', params: { no: 'T20240101', status: '20' } },
  'components/travel/travel-main': { title: '我的出差', params: { count: '3' } },
  'components/travel/travel-search': { title: '出差列表', params: { status: '1', index: 0 } },
  'components/travel/user-list': {
    title: '搜索同事',
    params: { type: 'travel', me: '1', isSearch: '1' },
    storage: { checkedUserList: [] },
  },
} satisfies Samples<PagesIn<'travel'>>
