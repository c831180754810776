import { computed } from 'vue'
import { usePageParams, useShared } from '@/shared'
import { airportText, mealText, stopText } from '@/shared/business/flights'
import type { Booked } from './booking'
import { useFareRules } from './use-fare-rules'

/**
 * Returns data and functions for the booking form of a flight and for its confirmation page. `booked` returns undefined
 * until the flight is loaded.
 */
export function useBookedFlight(booked: () => Booked | undefined) {
  const { business } = useShared()
  const openRules = useFareRules()
  const { index, type, stopNum } = usePageParams(
    'components/order/fly-order-apply',
    'components/order/order-confirm',
  )

  return {
    /** the parameters of the current page. Pass them on to the next page of the booking. */
    pageParams: { index, type, stopNum },
    /** the props of `flight-two-header`; `{}` until the flight is loaded */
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
        stopover: stopText(flight.stopsNum),
        foods: mealText(flight.meal),
      }
    }),
    /** Opens the page with the change and refund rules of the fare. */
    onRule: () => openRules(booked()?.cabin),
  }
}
