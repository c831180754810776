import type { Ref } from 'vue'
import { useShared } from '@/shared'
import { useClock } from './use-clock'

/** Returns a ref with the current day, yyyy-MM-dd. It changes after midnight if the page is still open. */
export function useToday(): Readonly<Ref<string>> {
  return useClock(useShared().utils.getCurrentDate)
}
