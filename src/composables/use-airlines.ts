import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type CodeTableRecord } from '@/shared'

/** Flight numbers with the name of their airline, which their first two characters tell: 东晨航空XA1303 */
export function useAirlines() {
  const { business, utils } = useShared()
  const tables = ref<CodeTableRecord>()
  usePhone().onAppear(async () => (tables.value = await utils.read('code')))

  return (flightNo: string): string =>
    (business.getCodeName(tables.value?.AIRLINES, flightNo.slice(0, 2)) ?? '') + flightNo
}
