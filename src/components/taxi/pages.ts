// The title of the taxi page, for the panel and the tests.
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/taxi/taxi-web-app': { title: '用车' },
} satisfies Samples<PagesIn<'taxi'>>
