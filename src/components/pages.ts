// All pages except `gallery` by their path, with a title and sample data, for the tests and for the panel beside the
// phone. The sample data uses people and orders of the sample server.
import type { SamplePage } from '@/phone'
import { assign } from '#domain/assign'
import type { Sample } from '@/between-pages/samples'
import { addressOf } from '@/shared/utils/pages'

type Samples = Record<string, Sample>
const areas = import.meta.glob<Samples>('./*/pages.ts', { eager: true, import: 'default' })
const samples = assign<Samples>({}, ...Object.values(areas))

export const pages: Record<string, SamplePage> = Object.fromEntries(
  Object.entries(samples).map(([path, { params, ...sample }]) => {
    const [, query] = addressOf(path as 'components/gallery', params).split('?')
    return [path, { ...sample, query }]
  }),
)
