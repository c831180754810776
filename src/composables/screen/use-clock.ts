import { shallowRef, type Ref } from 'vue'
import { usePhone } from '@/phone'

/** What goes by the clock. A page that stays open learns when it has changed. */
export function useClock<Told>(read: () => Told): Readonly<Ref<Told>> {
  const told = shallowRef(read())
  usePhone().every(5000, () => (told.value = read()))
  return told
}
