import type { Ref } from 'vue'
import { useShared } from '@/shared'
import { useClock } from './use-clock'

/** The day as yyyy-MM-dd. A page that is still open in the morning learns that it is another one. */
export function useToday(): Readonly<Ref<string>> {
  return useClock(useShared().utils.getCurrentDate)
}
