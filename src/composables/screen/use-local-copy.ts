import { ref, watch, type Ref } from 'vue'

/**
 * Returns a ref that starts with the value of a prop, for a widget that also changes the value itself. When the page
 * passes a new value for the prop, the ref gets it.
 *
 * Objects and arrays aren't cloned: assign a new one to the ref, because a change inside the old one would also change
 * the page's data.
 */
export function useLocalCopy<T>(prop: () => T): Ref<T> {
  const copy = ref(prop()) as Ref<T>
  watch(prop, (value) => (copy.value = value))
  return copy
}
