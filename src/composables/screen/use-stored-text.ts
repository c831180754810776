import { ref } from 'vue'
import { useWhenStored } from '@/composables/data/use-when-stored'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/**
 * Returns a ref with the text under a storage key, "" until it has been read. Right after the first sign-in the text
 * may not be stored yet: the ref then gets it once the home page has stored it. Later changes in storage don't update
 * the ref.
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
