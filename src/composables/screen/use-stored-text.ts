import { ref } from 'vue'
import { useWhenStored } from '@/composables/data/use-when-stored'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/**
 * Returns a ref with the text that the phone has stored under `key`, such as the user's name. The ref is "" until the
 * text has been read. Right after the first sign-in, the home page has to load and store the text first. The ref
 * doesn't change when a new text is stored later.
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
