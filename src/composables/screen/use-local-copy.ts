import { ref, watch, type Ref } from 'vue'

/** Returns a writable copy of a prop. When the page passes a new value, it replaces the copy. */
export function useLocalCopy<T>(prop: () => T): Ref<T> {
  const copy = ref(prop()) as Ref<T>
  watch(prop, (value) => (copy.value = value))
  return copy
}
