import { ref } from 'vue'
import { useWhenStored } from '@/composables/data/use-when-stored'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/** Returns the text under a storage key; "" until it has been read or stored. The page doesn't get later changes. */
export function useStoredText(key: TextKey) {
  const { utils } = useShared()
  const text = ref('')
  useWhenStored(
    () => utils.readText(key),
    (found) => (text.value = found),
  )
  return text
}
