import { ref } from 'vue'
import { useShared } from '@/shared'
import type { TextKey } from '@/shared/tables'

/** The text under a storage key, as a page finds it when it opens; "" until then, and where there is none. */
export function useStoredText(key: TextKey) {
  const { utils } = useShared()
  const text = ref('')
  void utils.readText(key).then((found = '') => (text.value = found))
  return text
}
