// Functions for the booking form of a flight: the chosen cabin, the price list, and the parts of the order.
import { sum, times } from '@/rules/amounts'
import type { Business, PassengerRecord } from '@/shared'
import { discountText, mealText } from '@/shared/business/flights'
import { PassengerType } from '@/shared/codes/flights'
import type {
  BookedInsurance,
  BookedSegment,
  BookingPrice,
  FareRuleQuery,
  FlightCabin,
  FlightCabins,
  FlightToBook,
  OfferedCabin,
} from '@/shared/records/flight'
import type { InsuranceChoice } from '@/shared/records/insurance'
import { optionalText, yuan } from '@/shared/utils/amounts'

/** The flight and the cabin that are being booked. */
export interface Booked {
  flight: FlightToBook
  cabin: OfferedCabin
}

/**
 * Returns the discount and the class of a cabin: 7.5折经济舱 for a `discount` of 0.75. For the full fare, returns only
 * the class: 经济舱.
 */
export const cabinText = (
  { discount, cabinType }: Pick<FlightCabin, 'discount' | 'cabinType'>,
  { getCabinType }: Pick<Business, 'getCabinType'>,
): string => discountText(discount) + getCabinType(cabinType)

/**
 * Returns `{ flight, cabin }`: a flight and its chosen cabin, `flightCabins[index]`. Without an `index`, that is the
 * first cabin. Returns `undefined` if there is no such cabin.
 */
export function bookedOf(flight: Partial<FlightToBook> = {}): Booked | undefined {
  const cabin = flight.flightCabins?.[flight.index ?? 0]
  return cabin && { flight: flight as FlightToBook, cabin }
}

type Fare = Pick<FlightCabin, 'cabin' | 'parPrice'>

/**
 * Returns the keys that identify a cabin when the cabins of a flight are loaded again: two cabins are the same if they
 * have a key in common. `onSale` are all cabins from the same response as the cabin.
 *
 * For cabin Y at ￥850, the keys are "Y 850" and "Y". The key "Y" still matches after a change of the price. It is left
 * out if cabin Y is on sale at several fares, since it would match all of them.
 */
export const cabinKeys = ({ cabin, parPrice }: Fare, onSale: Fare[]): string[] => [
  `${cabin} ${parPrice}`,
  ...(onSale.filter((one) => one.cabin === cabin).length > 1 ? [] : [cabin]),
]

/**
 * Finds the cabin that the user is booking in the data of a new `flightCabinSearch` response (the second parameter).
 * Returns the flight and this cabin with their new prices. The insurance that the user has chosen stays selected.
 *
 * Returns `undefined` if the cabin is sold out, or if its fare is gone and it isn't clear which other fare replaces it.
 */
export function matchCurrentCabin(
  { flight, cabin }: Booked,
  { flightCabins = [], arf, tof, ext }: FlightCabins,
  business: Pick<Business, 'getCabinType'>,
): Booked | undefined {
  const keys = cabinKeys(cabin, flight.flightCabins)
  const index = flightCabins.findIndex((one) =>
    cabinKeys(one, flightCabins).some((key) => keys.includes(key)),
  )
  const { insurance } = cabin
  const cabins = flightCabins.map((one) => ({ ...one, discount: cabinText(one, business), insurance }))
  return bookedOf({ ...flight, arf, tof, ext, index, flightCabins: cabins })
}

const priceRow = (label: string, des: string, money: number, sign = '￥'): BookingPrice => ({
  label,
  des,
  count: sign + money,
  money,
})

/**
 * Returns the price list for `people` passengers, who all pay the adult fare. The first row has their number and no
 * amount: 2 成人. The other rows have the amounts for the tickets, for the taxes, and for each product in `insurance`
 * that is `selected`. For 0 passengers all amounts are ￥0.
 */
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

/** Returns the total of a price list, in yuan. */
export const totalOf = (rows: BookingPrice[]): number => sum(...rows.map(({ money }) => money))

/**
 * Converts the flight and the cabin to the segment that the request for a booking contains. `seatClassName` is the
 * class of the cabin: 经济舱. `stopNum` is the number of stops.
 */
export const segmentOf = (
  { flight, cabin }: Booked,
  seatClassName: string,
  stopNum: number,
): BookedSegment => ({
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
  stopNum,
  // The server expects "8.5" for 8.5折经济舱, and "1" for 经济舱.
  seatDiscount: cabin.discount.replace(/[\u4e00-\u9fa5]/g, '') || '1',
  deptCity: flight.startCity,
  arriCity: flight.destCity,
  arrDate: flight.arrDate,
  carrier: flight.carrier,
  dptTerminal: flight.dptTerminal,
  arrTerminal: flight.arrTerminal,
})

/**
 * Returns the insurance policies for the request that books the flight: one for each passenger and each product in
 * `insurance` that is `selected`.
 */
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

/** Returns the request `flyRechRule`, which loads the change and refund rules of the booked fare for adults. */
export const ruleQueryOf = ({ flight, cabin }: Booked): FareRuleQuery => ({
  seatId: '',
  airlineCode: flight.flightNum.slice(0, 2),
  depCode: flight.dpt,
  arrCode: flight.arr,
  classCode: cabin.cabin,
  depDate: flight.deptDate,
  param1: PassengerType.adult,
})
