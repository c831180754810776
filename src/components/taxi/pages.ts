// How the panel and the tests open the taxi page. `title` is its name in the panel.
import type { PagesIn, Samples } from '@/shared/tables/samples'

export default {
  'components/taxi/taxi-web-app': { title: '用车' },
} satisfies Samples<PagesIn<'taxi'>>
