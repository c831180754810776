// What every page has at hand for addresses, texts and small checks.
import type { Phone } from '@/phone'
import { checks } from './checks'
import { createDates } from './dates'
import { createEnvironment } from './environment'
import { createPages } from './pages'

export type Utils = ReturnType<typeof createUtils>

export const createUtils = (phone: Phone, now: () => Date = () => new Date(), longestLine = 3072) => ({
  ...createEnvironment(phone, longestLine),
  ...createPages(phone),
  ...createDates(now),
  ...checks,
})
