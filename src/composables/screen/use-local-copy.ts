import { ref, watch, type Ref } from 'vue'

/**
 * Returns a ref with a copy of a prop. The widget can change the copy, which doesn't change the prop. When the page
 * passes a new value for the prop, this value replaces the copy.
 */
export function useLocalCopy<T>(prop: () => T): Ref<T> {
  const copy = ref(prop()) as Ref<T>
  watch(prop, (value) => (copy.value = value))
  return copy
}
