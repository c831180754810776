import { ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** The day as yyyy-MM-dd. A page that is still open in the morning learns that it is another one. */
export function useToday(): Readonly<Ref<string>> {
  const { utils } = useShared()
  const today = ref(utils.getCurrentDate())
  usePhone().every(5000, () => (today.value = utils.getCurrentDate()))
  return today
}
