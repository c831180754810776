import { computed } from 'vue'
import { useShared } from '@/shared'
import type { FlightToBook } from '@/shared/records/flight'
import { useRecord } from '@/composables/use-record'
import { placeText, stopText } from '@/widgets/flights/flight-facts'
import type { Booked } from './booking'
import { useFareRules } from './use-fare-rules'

/** The flight that is being booked with its cabin, as the booking form and its confirmation have it in common. */
export function useBookedFlight() {
  const { business, utils } = useShared()
  const openRules = useFareRules()
  const stopNum = utils.getUrlParam('stopNum')

  const record = useRecord(async (): Promise<Booked | undefined> => {
    const flight = (await utils.read('flightseats')) as Partial<FlightToBook> | undefined
    const cabin = flight?.flightCabins?.[flight.index ?? 0]
    return cabin && { flight: flight as FlightToBook, cabin }
  })

  return {
    record,
    /** passed on from page to page */
    way: { index: utils.getUrlParam('index'), type: utils.getUrlParam('type'), stopNum },
    className: () => business.getCabinType(record.data?.cabin.cabinType),
    ticket: computed(() => {
      if (!record.data) return {}
      const { flight, cabin } = record.data
      return {
        date: `${business.getShortDate(flight.deptDate)} ${business.getWeek(flight.deptDate, true)}`,
        starttime: flight.dptTime,
        endtime: flight.arrTime,
        startplace: placeText(flight.dptAirport, flight.dptTerminal),
        destplace: placeText(flight.arriAirport, flight.arrTerminal),
        startcity: flight.startCity,
        destcity: flight.destCity,
        duration: flight.flightTime,
        flyclass: business.getCabinType(cabin.cabinType),
        flyno: flight.carrier + flight.flightNum,
        flytype: flight.planeType,
        days: flight.days,
        stopover: stopText(stopNum),
        foods: flight.meal ? '有餐食' : '',
      }
    }),
    onRule: () => openRules(record.data?.cabin),
  }
}
