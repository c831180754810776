import { useAirport } from '@/composables/data/use-flight-ticket'
import { useShared } from '@/shared'
import { Leg } from '@/shared/codes/pages'
import type { WholeFlightOrder } from '@/shared/records/flight'

/** Looks for a flight to which the tickets of an order can be changed: its route and day are where the search begins. */
export function useChangeSearch(order: () => WholeFlightOrder | undefined) {
  const { utils } = useShared()
  // The cities are asked for beforehand, and the tap waits for nothing: the airports' own codes serve as well.
  const from = useAirport(() => order()?.flightInfos[0]?.depCode)
  const to = useAirport(() => order()?.flightInfos[0]?.arrCode)

  return async (): Promise<void> => {
    const flight = order()?.flightInfos[0]
    if (!flight) return
    const { orderNo, depDate: date } = flight
    const search = {
      orderNo,
      orgAirportCode: from.value?.cityCode ?? flight.depCode,
      dstAirportCode: to.value?.cityCode ?? flight.arrCode,
      airlineCode: flight.flightNo.slice(0, 2),
      date,
      depTime: '',
      direct: '',
      param1: '',
      start: flight.depName,
      dst: flight.arrName,
      startAirPort: from.value?.airportShortName ?? '',
      dstAirPort: to.value?.airportShortName ?? '',
    }
    if (await utils.write('changeFlyParams', { orderNo, date }))
      await utils.openWith('flyChangeParams', search, 'components/order/fly-changeFlight', {
        type: Leg.change,
      })
    else utils.toast('请重试')
  }
}
