import { ref } from 'vue'
import { useLate } from '@/composables/answers/use-late'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/** The text under a storage key as a page finds it when it opens; "" until it is there. */
export function useStoredText(key: TextKey) {
  const { utils } = useShared()
  const text = ref('')
  useLate(
    () => utils.readText(key),
    (found) => (text.value = found),
  )
  return text
}
