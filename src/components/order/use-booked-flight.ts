import { computed } from 'vue'
import { usePageParams, useShared } from '@/shared'
import { mealText, placeText, stopText } from '@/shared/business/flights'
import type { Booked } from './booking'
import { useFareRules } from './use-fare-rules'

/** The flight that is being booked with its cabin, as the booking form and its confirmation show it. */
export function useBookedFlight(booked: () => Booked | undefined) {
  const { business } = useShared()
  const openRules = useFareRules()
  const { index, type, stopNum } = usePageParams(
    'components/order/fly-order-apply',
    'components/order/order-confirm',
  )

  return {
    /** passed on from page to page */
    way: { index, type, stopNum },
    ticket: computed(() => {
      const shown = booked()
      if (!shown) return {}
      const { flight, cabin } = shown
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
        foods: mealText(flight.meal),
      }
    }),
    onRule: () => openRules(booked()?.cabin),
  }
}
