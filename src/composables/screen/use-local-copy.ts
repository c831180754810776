import { ref, watch, type Ref } from 'vue'

/**
 * Returns a ref with a copy of a widget's prop, which the widget can change: `useLocalCopy(() => selected)`. When the
 * page passes a new value for the prop, the ref gets this value.
 *
 * If the value is an object or array, don't change its content, because the page has the same object. Assign a new
 * object to the ref instead.
 */
export function useLocalCopy<T>(prop: () => T): Ref<T> {
  const copy = ref(prop()) as Ref<T>
  watch(prop, (value) => (copy.value = value))
  return copy
}
