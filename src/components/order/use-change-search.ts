import type { WholeFlightOrder } from '#domain/records/flight'
import { Leg } from '@/between-pages/codes'
import { useAirport } from '@/composables/data/use-flight-ticket'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Returns a function that opens the list of flights to which an order's tickets can be changed. When the user has
 * chosen a new flight and its cabin, the calling page gets a message on the channel `flyChangeNoti`, and can read both
 * from the storage key `seatitem`. The list doesn't open until `order` returns the order.
 */
export function useChangeSearch(order: () => WholeFlightOrder | undefined) {
  const { utils } = useShared()
  const from = useAirport(() => order()?.flightInfos[0]?.depCode)
  const to = useAirport(() => order()?.flightInfos[0]?.arrCode)

  return ignoreWhileRunning(async (): Promise<void> => {
    const flight = order()?.flightInfos[0]
    if (!flight) return
    const { orderNo, depDate: date } = flight
    const search = {
      orderNo,
      // The server accepts the code of a city or of an airport. The city may not have loaded yet.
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
  })
}
