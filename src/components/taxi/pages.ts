// The title of the taxi page. The panel and the tests open the pages that are listed here.
import type { PagesIn, Samples } from '@/shared/tables/samples'

export default {
  'components/taxi/taxi-web-app': { title: '用车' },
} satisfies Samples<PagesIn<'taxi'>>
