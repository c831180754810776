import { watch } from 'vue'
import { useShared } from '@/shared'
import type { FlightOrder } from '@/shared/records/flight'

/** Looks for a flight to which the tickets of an order can be changed: its route and day are where the search begins. */
export function useChangeSearch(order: () => FlightOrder | undefined) {
  const { api, utils } = useShared()
  const ask = (cityCode: string) => api.get('flyCodeGet', { cityCode })

  // The airports are asked for beforehand, so that the tap leads on at once.
  let airports: Promise<Awaited<ReturnType<typeof ask>>[]> | undefined
  watch(order, (loaded) => {
    const flight = loaded?.flightInfos[0]
    airports = flight && Promise.all([ask(flight.depCode), ask(flight.arrCode)])
  })

  return async (): Promise<void> => {
    const flight = order()?.flightInfos[0]
    if (!flight || !airports) return
    const [from, to] = await airports
    const { orderNo, depDate: date } = flight
    const search = {
      orderNo,
      orgAirportCode: from?.cityCode ?? '',
      dstAirportCode: to?.cityCode ?? '',
      airlineCode: flight.flightNo.slice(0, 2),
      date,
      depTime: '',
      direct: '',
      param1: '',
      start: flight.depName,
      dst: flight.arrName,
      startAirPort: from?.airportShortName ?? '',
      dstAirPort: to?.airportShortName ?? '',
    }
    if (await utils.write('changeFlyParams', { orderNo, date }))
      await utils.openWith('flyChangeParams', search, 'components/order/fly-changeFlight', { type: '2' })
    else utils.toast('请重试')
  }
}
