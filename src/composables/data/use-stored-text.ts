import { ref } from 'vue'
import type { TextKey } from '@/between-pages'
import { useShared } from '@/shared'
import { useWhenStored } from './use-when-stored'

/**
 * Returns a ref with the text that the phone has stored under `key`, such as the user's name. The ref is "" until the
 * text has been read. If no text is stored yet, the ref changes when the home page stores one. Later changes of the
 * stored text don't change the ref.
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
