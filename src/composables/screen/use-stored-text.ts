import { ref } from 'vue'
import { useWhenStored } from '@/composables/data/use-when-stored'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/**
 * Returns a ref with the text under a storage key. It is "" until the text has been read. If no text is stored yet, as
 * right after the first sign-in, it waits for it. Later changes in storage don't update the ref.
 */
export function useStoredText(key: TextKey) {
  const { utils } = useShared()
  const text = ref('')
  useWhenStored(
    () => utils.readText(key),
    (found) => (text.value = found),
  )
  return text
}
