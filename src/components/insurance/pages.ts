// Titles and sample data of the insurance pages. The panel and the tests open the pages with them.
import { ProductText } from '@/between-pages/codes'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/insurance/acci-duty': { title: '意外险责任', isUnreached: true },
  'components/insurance/acci-guide': { title: '意外险说明', isUnreached: true },
  'components/insurance/acci-info': {
    title: '险种内容',
    params: { state: ProductText.insured },
    storage: { insuranceType: '1' },
  },
  'components/insurance/accident': {
    title: '航空保险',
    params: { type: '1' },
    storage: { insuranceType: '1' },
  },
  'components/insurance/comb': { title: '组合险', isUnreached: true },
  'components/insurance/comb-duty': { title: '组合险责任', isUnreached: true },
  'components/insurance/comb-guide': { title: '组合险说明', isUnreached: true },
  'components/insurance/comb-info': { title: '组合险信息', isUnreached: true },
  'components/insurance/danger-guide': { title: '危险品须知' },
  'components/insurance/delay': { title: '延误险', isUnreached: true },
  'components/insurance/delay-duty': { title: '延误险责任', isUnreached: true },
  'components/insurance/delay-guide': { title: '延误险说明', isUnreached: true },
  'components/insurance/delay-info': { title: '延误险信息', isUnreached: true },
  'components/insurance/ins-detail': { title: '保单详情', params: { no: 'B20241022-1' } },
  'components/insurance/liability-guide': { title: '免责声明' },
  'components/insurance/order-guide': { title: '购票须知' },
} satisfies Samples<PagesIn<'insurance'>>
