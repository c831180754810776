import { shallowRef, type Ref } from 'vue'
import { usePhone } from '@/phone'

/**
 * Returns a ref with the result of `read`, and updates it every five seconds. Use it for a value that depends on the
 * time, such as the current day.
 */
export function useClock<Value>(read: () => Value): Readonly<Ref<Value>> {
  const value = shallowRef(read())
  usePhone().every(5000, () => (value.value = read()))
  return value
}
