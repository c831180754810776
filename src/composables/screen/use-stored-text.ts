import { ref } from 'vue'
import { useWhenStored } from '@/composables/data/use-when-stored'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/** The text under a storage key as a page finds it when it opens; "" until it is there. */
export function useStoredText(key: TextKey) {
  const { utils } = useShared()
  const text = ref('')
  useWhenStored(
    () => utils.readText(key),
    (found) => (text.value = found),
  )
  return text
}
