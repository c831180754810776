// Flight cities, flights with their cabins, and orders with what became of their tickets.
import type {
  CabinFilter,
  CabinType,
  FlightOrderState,
  HotCity,
  PassengerType,
  PolicyType,
  RechState,
  RechStepState,
  RechType,
  TravellerType,
} from '../codes/flights'
import type { InsuranceType } from '../codes/insurance'
import type { IdentityType } from '../codes/people'
import type { StoredVerdict } from '../codes/travellers'
import type { InsuranceChoice, InsurancePolicySummary } from './insurance'
import type { AccountingRowRecord, AccountingViewRecord, PassengerRecord } from './shared'
import type { WithRequired } from './with-required'

export interface Airport {
  airportId: string
  /** three letters; the main airport has the city's own code */
  cityCode: string
  /** 上海 */
  cityName?: string
  provinceName: string
  airportCode: string
  /** 上海虹桥国际机场 */
  airportName?: string
  /** 虹桥机场 */
  airportShortName: string
  /** only the first letter is told */
  cityNamePinyin?: string
  hotCityState: HotCity
}

/** Whether there is any: searches answer that, orders tell it in words. */
export type Meal = boolean | string

/** What a flight of the search list and its cabins have in common. */
export interface FlightTimes {
  /** XA1301; the first two characters name the airline */
  flightNum: string
  /** airport codes */
  dpt: string
  arr: string
  deptDate: string
  arrDate: string
  /** "08:30" */
  dptTime: string
  arrTime: string
  dptAirport: string
  arriAirport: string
  dptTerminal: string
  arrTerminal: string
  /** 2小时5分 */
  flightTime: string
  stopsNum: number
  planeName: string
  planeShort: string
  planeType: string
  codeShare: boolean
}

export interface Flight extends FlightTimes {
  /** the lowest fare */
  barePrice: number
  /** the share of the full fare, 1 for the full one */
  discount: number
  cabinType: CabinType
  meal: Meal
  /** the classes to be had; untold, it may have any */
  seatItems?: { param2: CabinFilter }[]
}

export interface FlightCabin {
  cabin: string
  cabinType: CabinType
  discount: number
  parPrice: number
  settlePrice: number
  /** the server's own reference, sent back with an order */
  cabinExt: string
  changeRule: string
  returnRule: string
  policyData?: { policyType: PolicyType }
}

export interface FlightCabins extends FlightTimes {
  meal: Meal
  planetype: string
  /** airport charge and fuel charge of one ticket */
  arf: number
  tof: number
  /** the server's own reference, sent back with an order */
  ext: string
  flightNo: string
  oriDepTime: string
  oriArriTime: string
  flightCabins?: FlightCabin[]
}

/** One flight and cabin that a booked ticket may be changed to. */
export interface ChangeSegment extends FlightTimes {
  carrier: string
  planeDiscount: number
  cabinType: CabinType
  cabin: string
  parPrice: number
  ext: string
}

/** The flight of an order or of a changed ticket. */
export interface OrderedFlight {
  orderNo: string
  flightNo: string
  seatClass: string
  seatClassName: string
  /** "8.5", "1" for the full fare */
  seatDiscount: string
  meal: Meal
  planeType: string
  depCode: string
  arrCode: string
  /** cities */
  depName: string
  arrName: string
  depDate: string
  arrDate: string
  /** four digits: "0830" */
  depTime: string
  arrTime: string
  /** terminals */
  orgJetquay: string
  dstJetquay: string
  stopNum: number
  changeRule: string
  returnRule: string
}

/** Passengers who changed to the same flight and cabin have the same `flightId`. */
export type ChangedFlight = OrderedFlight & { flightId: string }

export interface TicketChange {
  orderChangeId: string
  changeState: RechState
  newParPrice: number
  newSettlePrice: number
  airportTax: number
  fuelTax: number
  rechs: { rechState: RechState }[]
  flightInfo: ChangedFlight
}

export interface FlightPassenger {
  passengerId: string
  userId: string
  name: string
  identityNo: string
  phone: string
  type: PassengerType
  overProf: StoredVerdict
  /** empty until the ticket is issued */
  ticketNo: string
  parPrice: number
  settlePrice: number
  airportTax: number
  fuelTax: number
  /** of the newest change */
  changeState: RechState | ''
  /** both newest first */
  ticketChanges: TicketChange[]
  ticketRefunds: { orderRefundId: string; refundState: RechState }[]
}

/** An application to change or give back tickets; the list of the other kind is empty. */
export interface Rech {
  rechNo: string
  orderNo: string
  /** the tickets given back had been changed before */
  change: boolean
  rechDesc: string
  overProfDesc: string
  changePayPrice: number
  ticketChanges: {
    passengerId: string
    passengerName: string
    /** an adult's, where it isn't told */
    type?: PassengerType
    ticketNo: string
    changeState: RechState
    parPrice: number
    newParPrice: number
    airportTax: number
    fuelTax: number
    changeFee: number
    changePayPrice: number
    flightInfo: ChangedFlight
  }[]
  ticketRefunds: {
    passengerId: string
    passengerName: string
    ticketNo: string
    refundState: RechState
    parPrice: number
    airportTax: number
    fuelTax: number
    refundFee: number
    refundPrice: number
  }[]
}

/** A step of a ticket's history. */
export interface RechStep {
  rechType: RechType
  rechState: RechStepState
  updateTime: string
  nodeExecutorId?: string
}

/** An accounting value of an order. */
export interface OrderAccounting extends AccountingViewRecord {
  type: string
  accountingCode: string
}

export interface FlightOrder {
  orderNo: string
  /** the ticket supplier's number, the one that is shown */
  liantuoOrderNo: string
  status: FlightOrderState
  createAt: string
  userId: string
  checkBy: string
  checkDesc: string
  overProfDesc: string
  acntDeptId: string
  acntDeptName: string
  accounting?: OrderAccounting[]
  /** fares and taxes, without insurance */
  totalPrice: number
  insuranceInfo?: { totalPrice: number; insuranceDetails?: InsurancePolicySummary[] }
  flightInfos?: OrderedFlight[]
  passengerInfos?: FlightPassenger[]
  /** newest first */
  orderRechs?: Rech[]
}

/** An order as its pages take it: lists that aren't told are empty. */
export type WholeFlightOrder = WithRequired<
  FlightOrder,
  'accounting' | 'flightInfos' | 'passengerInfos' | 'orderRechs'
>

export interface FlightOrderRow {
  orderNo: string
  liantuoOrderNo: string
  status: FlightOrderState
  checkBy: string
  totalPrice: number
  insuranceInfo?: { totalPrice: number }
  createAt: string
  flightInfos: Pick<OrderedFlight, 'depName' | 'arrName' | 'flightNo'>[]
}

/** `count` is 0 only when both others are. */
export interface OrderCounts {
  count: number
  processingCount: number
  completeCount: number
}

/** A frequent passenger who need not be an employee. */
export interface Traveller {
  name: string
  identityNo: string
  type: TravellerType
  identityType: IdentityType | ''
  phone: string
}

/** What a change or a refund of one ticket costs. An amount of 0 is told as text, since the number means "unknown". */
export interface RechFees {
  changeFee?: number | '0'
  payAmount?: number | '0'
  returnFee?: number | '0'
  returnAmount?: number | '0'
}

/** A city picked for a search, or one airport of it. */
export interface CityPick {
  /** of the city, also for an airport */
  cityCode: string
  /** the city's name, or the airport's short one */
  city: string
  /** "s" departure, "e" arrival */
  type: string
  airportCode?: string
  /** an airport's short name, or （所有机场） */
  airportStyle?: string
}

export interface FlightQuery {
  /** codes of cities */
  orgAirportCode: string
  dstAirportCode: string
  date: string
  // Filters of a list, empty at first.
  airlineCode?: string
  depTime?: string
  direct?: string
  param1?: string
  depTimes?: string[]
  airlineCodes?: string[]
}

export interface FlightSearch {
  params: FlightQuery
  /** short names of the airports */
  port?: { startAirPort: string; dstAirPort: string }
  /** cities or airports as the search form shows them */
  start?: string
  dst?: string
  type?: string
}

/** The flight that a booked ticket is to be changed from, as a search for another one. */
export interface ChangeSearch extends FlightQuery {
  orderNo: string
  /** cities */
  start: string
  dst: string
  startAirPort?: string
  dstAirPort?: string
}

/** A flight tapped in a list: its cabins are shown next. */
export interface TappedFlight extends FlightTimes {
  meal?: Meal
  /** the airline's name */
  carrier: string
  /** the aircraft: 320(窄体客机) */
  flyMode: string
  /** cities */
  s: string
  e: string
}

/** A cabin on sale with the insurance chosen for it. */
export interface OfferedCabin extends Omit<FlightCabin, 'discount'> {
  /** 7.5折经济舱, the class alone for the full fare */
  discount: string
  insurance: InsuranceChoice[]
}

/** The flight that is booked, with the place of the chosen cabin. */
export interface FlightToBook extends Omit<FlightCabins, 'flightCabins'> {
  flightCabins: OfferedCabin[]
  index: number
  /** cities */
  startCity: string
  destCity: string
  /** the airline's name */
  carrier: string
  /** 1 when it lands on a later day */
  days: number
}

/** The flight and cabin that a booked ticket is changed to. */
export interface ChosenSegment extends ChangeSegment {
  /** 8.5折经济舱, the class alone for the full fare */
  discount: string
  /** 1 when it lands on a later day */
  days: number
}

export interface FareRules {
  changeRule: string
  returnRule: string
}

/** Asks what a change or a refund of a fare costs. */
export interface FareRuleQuery {
  /** the first two characters of the flight's number */
  airlineCode: string
  depCode: string
  arrCode: string
  /** the cabin */
  classCode: string
  depDate: string
  /** whose rules: those for children differ from the fare's own */
  param1: PassengerType
  seatId?: string
}

export interface BookedSegment extends FareRules {
  /** 有餐食 or absent */
  meal?: string
  seatClass: string
  seatClassName: string
  flightNo: string
  /** airport codes */
  depCode: string
  arrCode: string
  depDate: string
  arrDate: string
  /** "08:30" */
  depTime: string
  arrTime: string
  planeModel: string
  /** names of the airports */
  orgJetquay: string
  dstJetquay: string
  stopNum: number
  /** "8.5", "1" for the full fare */
  seatDiscount: string
  deptCity: string
  arriCity: string
  carrier: string
  dptTerminal: string
  arrTerminal: string
}

/** The policy of one passenger for one product. */
export interface BookedInsurance {
  identityNo: string
  identityType: IdentityType | ''
  insuranceType: InsuranceType
  beginDate: string
  endDate: string
  flightNo: string
  name: string
  mobile: string
  userId: string
}

/** An order for a flight; its number is drawn last. */
export interface FlightBooking {
  policyId: string
  linkMan: string
  linkPhone: string
  otherLinkMethod: string
  linkEmail: string
  pnrInfo: {
    /** the only flight */
    segments: BookedSegment[]
    passengers: (PassengerRecord & { type: typeof TravellerType.adult })[]
    insurances: BookedInsurance[]
    /** of one passenger, like the taxes */
    parPrice: number
    settlePrice: number
    fuelTax: number
    airportTax: number
  }
  accountingCode: string[]
  acntDeptId: string
  overProf: string
  overProfDesc: string
  /** the server's own references to the flight and its cabin */
  ext: string
  cabinExt: string
}

/** A line of a booking's price list. */
export interface BookingPrice {
  label: string
  /** what is counted: "￥800 X 2" */
  des: string
  /** the amount with its "￥", and as a number */
  count?: string
  money?: number
}

/** What the confirmation page shows and sends. */
export interface FlightDraft {
  flight: FlightToBook
  params: FlightBooking
  /** the price list, headed by the number of passengers */
  details: BookingPrice[]
  total: number
  /** the total with its "￥" */
  moneytxt: string
  policyType: PolicyType | ''
  acntDeptName: string
  /** the rows that have a value */
  accountArr: AccountingRowRecord[]
}

/** Points from an order to the change or refund of one passenger's ticket. */
export interface RechPointer {
  /** the passenger's place in the order */
  index?: number
  type?: RechType
  /** of the application */
  no: string
  /** the passenger's id and document */
  pid: string
  idcard: string
  /** 北京-上海 */
  trip: string
  orderNo: string
  from?: '0'
}
