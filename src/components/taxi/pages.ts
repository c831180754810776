// Taxis, opened by themselves.
import type { PagesIn, Samples } from '@/shared/tables/samples'

export default {
  'components/taxi/taxi-web-app': { title: '用车' },
} satisfies Samples<PagesIn<'taxi'>>
