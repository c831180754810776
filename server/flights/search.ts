// Searches for flights: cities and airports, the flights of a day, their cabins, and the lowest price of each day.
import { addDays, daysBetween } from '../clock'
import { defineHandlers } from '../operations'
import { ApiError, apiError, ok } from '../responses'
import { airport, flightCities, flightCity } from '../seed/flight-cities'
import { flightsToSell, isBookableDay, toFlightCabins, toFlightRow } from './timetable'

export const flights = defineHandlers(({ clock }) => ({
  flyCityQueryByGroup: () =>
    ok(Object.fromEntries(flightCities.map(({ name, airports }) => [name, airports]))),

  flyAirPortGet({ body }) {
    // The answer uses the code from the request as its key, not the code of the city that was
    // found.
    const code = body.text('cityCode')
    const city = flightCity(code)
    if (!city) throw new ApiError('没有该城市')
    return ok({ [code]: city.airports })
  },

  flyCitySearch({ body }) {
    const name = body.text('cityName')
    // Every string includes the empty string, so without the check of `name` an empty search would
    // return all cities.
    const found = flightCities.filter((city) => name && city.name.includes(name))
    return ok(found.map((city) => ({ cityName: city.name, cityCode: city.code })))
  },

  flyCodeGet({ body }) {
    const found = airport(body.text('cityCode'))
    if (!found) throw new ApiError('没有该城市')
    const { cityCode, cityName, airportShortName, airportName } = found
    return ok({ cityCode, cityName, airportShortName, airportName })
  },

  flightsInfoQuery({ body }) {
    const day = body.day('date')
    // `flightsToSell` returns an empty list for such a day, so without this check the user would
    // see no flights instead of an error.
    if (!isBookableDay(clock, day)) throw apiError('badRequest')
    return ok({
      flightItems: flightsToSell(clock, body.text('dptCity'), body.text('arrCity'), day).map(toFlightRow),
    })
  },

  flyLowestPrices({ body }) {
    const [start, end] = [body.day('startDate'), body.day('endDate')]
    // Both ends count: May 1 to May 3 is a difference of 2, so 3 days. An end before the start
    // gives no days, and longer ranges are cut to 31.
    const days = Array.from({ length: Math.min(Math.max(daysBetween(start, end) + 1, 0), 31) }, (_, index) =>
      addDays(start, index),
    )
    const [from, to] = [body.text('deptCode'), body.text('arrCode')]
    return ok(
      days.flatMap((depDate) => {
        // Cabins are sorted from the cheapest, and cabin Y is on every flight, so the first one
        // exists.
        const fares = flightsToSell(clock, from, to, depDate).map(({ cabins }) => cabins[0]!.parPrice)
        // `Math.min` of nothing is Infinity, so a day without flights is left out.
        return fares.length ? [{ depDate, ticketPrice: Math.min(...fares) }] : []
      }),
    )
  },

  flightCabinSearch({ body }) {
    const [dpt, arr, flightNum] = [body.text('dpt'), body.text('arr'), body.text('flightNum')]
    // An airport code finds the flights of all airports of its city, so both airports are compared
    // again here. The code of a city that is not also an airport code matches nothing.
    const flight = flightsToSell(clock, dpt, arr, body.day('date')).find(
      ({ times }) => times.flightNum === flightNum && times.dpt === dpt && times.arr === arr,
    )
    // Departed flights and days that can't be booked end here too.
    if (!flight) throw new ApiError('航班已售完，请重新查询')
    return ok(toFlightCabins(flight))
  },

  flyPlaneGet: () => ok({ planeShort: '320', planeType: '中型机' }),
}))
