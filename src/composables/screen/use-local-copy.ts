// A value that the page gives and that the widget changes too. The next value from the page counts again.
import { ref, watch, type Ref } from 'vue'

export function useLocalCopy<T>(prop: () => T): Ref<T> {
  const own = ref(prop()) as Ref<T>
  watch(prop, (value) => (own.value = value))
  return own
}
