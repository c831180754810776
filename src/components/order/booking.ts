// Functions for the booking form of a flight: the chosen cabin, the price list, and the parts of the order.
import { optionalText, sum, times, yuan } from '#domain/amounts'
import { PassengerType } from '#domain/codes/flights'
import type {
  BookedInsurance,
  BookedSegment,
  BookingPrice,
  FareRuleQuery,
  FlightCabin,
  FlightCabins,
  FlightToBook,
  OfferedCabin,
} from '#domain/records/flight'
import type { InsuranceChoice } from '#domain/records/insurance'
import type { PassengerRecord } from '#domain/records/shared'
import type { Business } from '@/shared'
import { discountText, mealText } from '@/shared/business/flights'

export interface Booked {
  flight: FlightToBook
  cabin: OfferedCabin
}

/** Returns the discount and the class of a cabin: 7.5折经济舱, or only 经济舱 for the full fare. */
export const cabinText = (
  { discount, cabinType }: Pick<FlightCabin, 'discount' | 'cabinType'>,
  { getCabinType }: Pick<Business, 'getCabinType'>,
): string => discountText(discount) + getCabinType(cabinType)

/** Returns a flight with its chosen cabin, by default the first one; undefined if the flight has no such cabin. */
export function bookedOf(flight: Partial<FlightToBook> = {}): Booked | undefined {
  const cabin = flight.flightCabins?.[flight.index ?? 0]
  return cabin && { flight: flight as FlightToBook, cabin }
}

type Fare = Pick<FlightCabin, 'cabin' | 'parPrice' | 'changeRule' | 'returnRule'>

/**
 * Returns the keys by which a cabin is found again after its flight has been reloaded. The first one has the cabin's
 * code, its price and its rules, the second one only the code: "Y". One of the keys has to match, so the cabin is found
 * even if its price has changed. If cabin Y is on sale at several prices or with several rules, it has no second key.
 *
 * `onSale` are all cabins from the same response.
 */
export const cabinKeys = ({ cabin, parPrice, changeRule, returnRule }: Fare, onSale: Fare[]): string[] => [
  [cabin, parPrice, changeRule, returnRule].join(' '),
  ...(onSale.filter((one) => one.cabin === cabin).length > 1 ? [] : [cabin]),
]

/**
 * Returns the chosen flight and cabin with their current times and prices, from the data of a response to
 * `flightCabinSearch`. The chosen insurance stays selected.
 *
 * Returns undefined if the cabin is sold out, or if it has several prices or rules and the chosen ones are gone.
 */
export function matchCurrentCabin(
  { flight, cabin }: Booked,
  { flightCabins = [], ...current }: FlightCabins,
  business: Pick<Business, 'getCabinType'>,
): Booked | undefined {
  const keys = cabinKeys(cabin, flight.flightCabins)
  const index = flightCabins.findIndex((one) =>
    cabinKeys(one, flightCabins).some((key) => keys.includes(key)),
  )
  const { insurance } = cabin
  const cabins = flightCabins.map((one) => ({ ...one, discount: cabinText(one, business), insurance }))
  // These names are from the list of flights. The response may have codes under the same fields.
  const { carrier, planeType, startCity, destCity } = flight
  const updated = { ...flight, ...current, carrier, planeType, startCity, destCity }
  const days = Number(updated.arrDate > updated.deptDate)
  return bookedOf({ ...updated, days, index, flightCabins: cabins })
}

const priceRow = (label: string, des: string, money: number, sign = '￥'): BookingPrice => ({
  label,
  des,
  count: sign + money,
  money,
})

/** Returns the price list for `people` adults and the `selected` insurance. The first row has the number of adults. */
export function priceRows(
  { flight: { arf, tof }, cabin: { parPrice } }: Booked,
  people: number,
  insurance: InsuranceChoice[],
): BookingPrice[] {
  return [
    { label: '价格详情', des: `${people} 成人 ` },
    priceRow('成人票', optionalText`${yuan(parPrice)} X ${people}`, times(parPrice, people)),
    priceRow(
      '机建+燃油费',
      `(${yuan(sum(arf))} + ${yuan(sum(tof))}) X ${people}`,
      times(sum(arf, tof), people),
    ),
    ...insurance
      .filter(({ selected }) => selected)
      .map(({ label, price }) =>
        priceRow(label, optionalText`${yuan(price)} X ${people}`, times(price, people), '￥ '),
      ),
  ]
}

export const totalOf = (rows: BookingPrice[]): number => sum(...rows.map(({ money }) => money))

/** Returns the segment for the booking request. `seatClassName` is the class of the cabin, such as 经济舱. */
export const segmentOf = ({ flight, cabin }: Booked, seatClassName: string): BookedSegment => ({
  meal: mealText(flight.meal) || undefined,
  seatClass: cabin.cabin,
  changeRule: cabin.changeRule,
  returnRule: cabin.returnRule,
  seatClassName,
  flightNo: flight.flightNum,
  depCode: flight.dpt,
  arrCode: flight.arr,
  depDate: flight.deptDate,
  depTime: flight.dptTime,
  arrTime: flight.arrTime,
  planeModel: flight.planetype,
  orgJetquay: flight.dptAirport,
  dstJetquay: flight.arriAirport,
  stopNum: Number(flight.stopsNum) || 0,
  // The server expects "8.5" for 8.5折经济舱, and "1" for 经济舱.
  seatDiscount: cabin.discount.replace(/[\u4e00-\u9fa5]/g, '') || '1',
  deptCity: flight.startCity,
  arriCity: flight.destCity,
  arrDate: flight.arrDate,
  carrier: flight.carrier,
  dptTerminal: flight.dptTerminal,
  arrTerminal: flight.arrTerminal,
})

/** Returns the policies for the booking request: one for each passenger and each insurance that is `selected`. */
export const policiesOf = (
  { oriDepTime, oriArriTime, flightNo }: FlightToBook,
  passengers: PassengerRecord[],
  insurance: InsuranceChoice[],
): BookedInsurance[] =>
  passengers.flatMap(({ identityNo, name, phone, userId, identityType }) =>
    insurance
      .filter(({ selected }) => selected)
      .map(({ type }) => ({
        identityNo,
        insuranceType: type,
        beginDate: oriDepTime,
        endDate: oriArriTime,
        flightNo,
        name,
        mobile: phone,
        userId,
        identityType,
      })),
  )

/** Returns the parameters for `flyRechRule`, which the booking form only stores: no page sends this request. */
export const ruleQueryOf = ({ flight, cabin }: Booked): FareRuleQuery => ({
  seatId: '',
  airlineCode: flight.flightNum.slice(0, 2),
  depCode: flight.dpt,
  arrCode: flight.arr,
  classCode: cabin.cabin,
  depDate: flight.deptDate,
  param1: PassengerType.adult,
})
