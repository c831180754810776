import type { Ref } from 'vue'
import { useShared } from '@/shared'
import { useClock } from './use-clock'

/** Returns the current day as yyyy-MM-dd. It changes at midnight if the page is still open. */
export function useToday(): Readonly<Ref<string>> {
  return useClock(useShared().utils.getCurrentDate)
}
