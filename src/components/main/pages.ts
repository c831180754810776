// Titles and sample data of the home pages and the pages for loans and repayments. The panel and the tests open the
// pages with them.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/main/ad': { title: '推广活动', isUnreached: true, params: { promotionId: '1' } },
  'components/main/business': { title: '公务' },
  'components/main/caigou': { title: '采购（试验页）', isUnreached: true },
  'components/main/caigou-calendar': { title: '单程日历（试验页）', isUnreached: true },
  'components/main/home': { title: '首页（旧版）', isUnreached: true },
  'components/main/index': { title: '领导首页', isUnreached: true },
  'components/main/index-user': { title: '员工首页', isUnreached: true },
  'components/main/loan': { title: '公司借款', isUnreached: true },
  'components/main/loan-apply': { title: '借款申请' },
  'components/main/loan-detail': { title: '借款详情', params: { no: 'L20240101', status: '1', loan: '20' } },
  'components/main/loan-main': { title: '我的借款', params: { count: '3' } },
  'components/main/loan-repay': { title: '还款列表', isUnreached: true, params: { status: '0' } },
  'components/main/loan-search': { title: '借款列表', params: { status: '0' } },
  'components/main/main-mv': { title: '首页' },
  'components/main/manager': { title: '管理' },
  'components/main/repay-detail': { title: '还款详情（示例）', isUnreached: true },
  'components/main/repay-done': { title: '还款结清（示例）', isUnreached: true },
  'components/main/repay-list': { title: '待还款列表', isUnreached: true },
  'components/main/repay-main': { title: '还款查询', isUnreached: true },
  'components/main/repay-undone': { title: '待还详情', isUnreached: true, params: { no: 'P20240101' } },
  'components/main/search': { title: '我的申请', params: { selected: 'tab0', count: '3' } },
  'components/main/test': { title: '测速（试验页）', isUnreached: true },
  'components/main/unopen': { title: '暂未开放' },
} satisfies Samples<PagesIn<'main'>>
