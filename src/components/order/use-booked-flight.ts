import { computed } from 'vue'
import { usePageParams, useShared } from '@/shared'
import { airportText, mealText, stopText } from '@/shared/business/flights'
import type { Booked } from './booking'
import { useFareRules } from './use-fare-rules'

/**
 * Returns what the booking form and its confirmation page need of the flight that `booked` returns:
 * - `ticket`: a ref with the props of `flight-two-header`, `{}` while there is no flight
 * - `onRule`: opens the page with the change and refund rules of the fare. The page is empty while there is no flight.
 * - `pageParams`: the parameters of this page, which it passes on to the next page of the booking
 */
export function useBookedFlight(booked: () => Booked | undefined) {
  const { business } = useShared()
  const openRules = useFareRules()
  const { index, type, stopNum } = usePageParams(
    'components/order/fly-order-apply',
    'components/order/order-confirm',
  )

  return {
    pageParams: { index, type, stopNum },
    ticket: computed(() => {
      const current = booked()
      if (!current) return {}
      const { flight, cabin } = current
      return {
        date: `${business.getShortDate(flight.deptDate)} ${business.getWeek(flight.deptDate, true)}`,
        starttime: flight.dptTime,
        endtime: flight.arrTime,
        startplace: airportText(flight.dptAirport, flight.dptTerminal),
        destplace: airportText(flight.arriAirport, flight.arrTerminal),
        startcity: flight.startCity,
        destcity: flight.destCity,
        duration: flight.flightTime,
        flyclass: business.getCabinType(cabin.cabinType),
        flyno: flight.carrier + flight.flightNum,
        flytype: flight.planeType,
        days: flight.days,
        stopover: stopText(stopNum),
        foods: mealText(flight.meal),
      }
    }),
    onRule: () => openRules(booked()?.cabin),
  }
}
