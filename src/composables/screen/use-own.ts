// A value that the page gives and that the widget changes too. The next value from the page counts again.
import { ref, watch, type Ref } from 'vue'

export function useOwn<T>(given: () => T): Ref<T> {
  const own = ref(given()) as Ref<T>
  watch(given, (value) => (own.value = value))
  return own
}
