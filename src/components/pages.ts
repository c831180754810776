// Every page by its path, with its name and something for it to show. The panel beside the phone opens
// the pages from here, and a test opens them all. Numbers and people are those of the sample server.
import type { SamplePage } from '@/phone'

const areas = import.meta.glob<Record<string, SamplePage>>('./*/pages.ts', { eager: true, import: 'default' })

export const pages: Record<string, SamplePage> = Object.assign({}, ...Object.values(areas))
