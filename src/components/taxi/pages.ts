// Taxis, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  'components/taxi/taxi-web-app': { title: '用车' },
} satisfies Record<string, SamplePage>
