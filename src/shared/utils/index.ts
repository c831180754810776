import type { Phone } from '@/phone'
import { chinaNow } from '#domain/dates'
import { checks } from './checks'
import { createDates } from './dates'
import { createEnvironment } from './environment'
import { createPages } from './pages'

/**
 * The service `utils`. Leaves out the functions that `business` also has, but with other results: use those of `domain`.
 */
export type Utils = Omit<ReturnType<typeof createUtils>, 'toDecimal' | 'getDateStr'>

/**
 * Creates the service `utils` for one page. Pages get it from `useShared`. The debug log splits texts of more than
 * `longestLine` characters.
 */
export const createUtils = (phone: Phone, now: () => Date = chinaNow, longestLine = 3072) => ({
  ...createEnvironment(phone, longestLine),
  ...createPages(phone),
  ...createDates(now),
  ...checks,
})
