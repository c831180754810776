import { useShared } from '@/shared'
import { useCodeTables } from './use-code-tables'

/**
 * Returns a function that returns the short name of an airline by its code: `nameOf('XA')` is 东晨. The name is "" if
 * the code is unknown, and until the company's code tables have loaded.
 */
export function useAirlineNames() {
  const { business } = useShared()
  const tables = useCodeTables()

  return (code: string): string => business.getCodeName(tables.value?.AIRLINES, code) ?? ''
}

/**
 * Returns a function that puts the airline's name in front of a flight number: `label('XA1303')` is 东晨XA1303. It
 * returns the flight number alone if the airline is unknown, and until the company's code tables have loaded. It
 * returns "" for undefined.
 */
export function useFlightLabel() {
  const nameOf = useAirlineNames()
  return (flightNo: string | undefined): string => (flightNo ? nameOf(flightNo.slice(0, 2)) + flightNo : '')
}
