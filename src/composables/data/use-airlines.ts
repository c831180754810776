import { useShared } from '@/shared'
import { useCodeTables } from './use-code-tables'

/** Returns a function for the name of an airline by its code: "" if unknown, and until the code tables have loaded. */
export function useAirlineNames() {
  const { business } = useShared()
  const tables = useCodeTables()

  return (code: string): string => business.getCodeName(tables.value?.AIRLINES, code) ?? ''
}

/**
 * Returns a function that puts the airline's name in front of a flight number: 东晨航空XA1303. The number begins with the
 * airline's two-character code. "" for undefined.
 */
export function useFlightLabel() {
  const nameOf = useAirlineNames()
  return (flightNo: string | undefined): string => (flightNo ? nameOf(flightNo.slice(0, 2)) + flightNo : '')
}
