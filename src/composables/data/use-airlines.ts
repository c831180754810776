import { useShared } from '@/shared'
import { useCodeTables } from './use-code-tables'

/** The names of airlines by their code; empty for one that is not known, and for all until the tables have been read. */
export function useAirlineNames() {
  const { business } = useShared()
  const tables = useCodeTables()

  return (code: string): string => business.getCodeName(tables.value?.AIRLINES, code) ?? ''
}

/** Flight numbers with the name of their airline, which their first two characters tell: 东晨航空XA1303 */
export function useFlightLabel() {
  const nameOf = useAirlineNames()
  return (flightNo: string | undefined): string => (flightNo ? nameOf(flightNo.slice(0, 2)) + flightNo : '')
}
