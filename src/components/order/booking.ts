// What a flight booking costs, and the order that the booking form makes of it.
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

export interface Booked {
  flight: FlightToBook
  cabin: OfferedCabin
}

/** 7.5折经济舱, the class alone for the full fare. */
export const cabinText = (
  { discount, cabinType }: Pick<FlightCabin, 'discount' | 'cabinType'>,
  { getCabinType }: Pick<Business, 'getCabinType'>,
): string => discountText(discount) + getCabinType(cabinType)

export function bookedOf(flight: Partial<FlightToBook> = {}): Booked | undefined {
  const cabin = flight.flightCabins?.[flight.index ?? 0]
  return cabin && { flight: flight as FlightToBook, cabin }
}

type Fare = Pick<FlightCabin, 'cabin' | 'parPrice'>

/**
 * What a cabin is known by among all that are on sale: its fare, since it may be on sale at several, and its name alone
 * where there is no other. So it is found again when its price has changed.
 */
export const cabinKeys = ({ cabin, parPrice }: Fare, all: Fare[]): string[] => [
  `${cabin} ${parPrice}`,
  ...(all.filter((one) => one.cabin === cabin).length > 1 ? [] : [cabin]),
]

/** The same cabin as it is on sale now; nothing when it is sold out. */
export function matchCurrentCabin(
  { flight, cabin }: Booked,
  { flightCabins = [], arf, tof, ext }: FlightCabins,
  business: Pick<Business, 'getCabinType'>,
): Booked | undefined {
  const marks = cabinKeys(cabin, flight.flightCabins)
  const index = flightCabins.findIndex((one) =>
    cabinKeys(one, flightCabins).some((mark) => marks.includes(mark)),
  )
  const { insurance } = cabin
  const cabins = flightCabins.map((one) => ({ ...one, discount: cabinText(one, business), insurance }))
  return bookedOf({ ...flight, arf, tof, ext, index, flightCabins: cabins })
}

const line = (label: string, des: string, money: number, sign = '￥'): BookingPrice => ({
  label,
  des,
  count: sign + money,
  money,
})

/** Everybody pays as an adult. */
export function priceRows(
  { flight: { arf, tof }, cabin: { parPrice } }: Booked,
  people: number,
  insurance: InsuranceChoice[],
): BookingPrice[] {
  return [
    { label: '价格详情', des: `${people} 成人 ` },
    line('成人票', optionalText`${yuan(parPrice)} X ${people}`, times(parPrice, people)),
    line('机建+燃油费', `(${yuan(sum(arf))} + ${yuan(sum(tof))}) X ${people}`, times(sum(arf, tof), people)),
    ...insurance
      .filter(({ selected }) => selected)
      .map(({ label, price }) =>
        line(label, optionalText`${yuan(price)} X ${people}`, times(price, people), '￥ '),
      ),
  ]
}

export const totalOf = (rows: BookingPrice[]): number => sum(...rows.map(({ money }) => money))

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
  // 8.5折经济舱 and 经济舱 are written for people.
  seatDiscount: cabin.discount.replace(/[\u4e00-\u9fa5]/g, '') || '1',
  deptCity: flight.startCity,
  arriCity: flight.destCity,
  arrDate: flight.arrDate,
  carrier: flight.carrier,
  dptTerminal: flight.dptTerminal,
  arrTerminal: flight.arrTerminal,
})

/** One policy for each passenger and product. */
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

/** Asks for what changes and refunds of the fare cost. */
export const ruleQueryOf = ({ flight, cabin }: Booked): FareRuleQuery => ({
  seatId: '',
  airlineCode: flight.flightNum.slice(0, 2),
  depCode: flight.dpt,
  arrCode: flight.arr,
  classCode: cabin.cabin,
  depDate: flight.deptDate,
  param1: PassengerType.adult,
})
