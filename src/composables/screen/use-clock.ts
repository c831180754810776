import { shallowRef, type Ref } from 'vue'
import { usePhone } from '@/phone'

/**
 * Returns the result of `read` as a ref, for a value that depends on the time, such as the current day. Calls `read`
 * again every five seconds.
 */
export function useClock<Value>(read: () => Value): Readonly<Ref<Value>> {
  const value = shallowRef(read())
  usePhone().every(5000, () => (value.value = read()))
  return value
}
