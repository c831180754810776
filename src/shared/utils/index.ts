import type { Phone } from '@/phone'
import { checks } from './checks'
import { createDates } from './dates'
import { createEnvironment } from './environment'
import { createPages } from './pages'

export type Utils = ReturnType<typeof createUtils>

/**
 * Creates the service `utils` for one page. Its functions open and close pages, read and write the storage, show
 * toasts, return the environment, format dates, and check and shorten texts. Pages get it from `useShared`. `now`
 * returns the current time. The debug log splits texts of more than `longestLine` characters.
 */
export const createUtils = (phone: Phone, now: () => Date = () => new Date(), longestLine = 3072) => ({
  ...createEnvironment(phone, longestLine),
  ...createPages(phone),
  ...createDates(now),
  ...checks,
})
