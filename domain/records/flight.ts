// Airports, flights and flight orders. "Rech" is the server's word for a change or a refund of tickets.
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
  /** SHA for 上海 */
  cityCode: string
  cityName?: string
  provinceName: string
  airportCode: string
  /** 上海虹桥国际机场 */
  airportName?: string
  /** 虹桥机场 */
  airportShortName: string
  /** the first letter of the city's name in pinyin: S for 上海 */
  cityNamePinyin?: string
  hotCityState: HotCity
}

/** Whether a flight has a meal. Search results have true or false, orders have a text: 有餐食, or "" without a meal. */
export type Meal = boolean | string

/** Route, times and aircraft of a flight. */
export interface FlightTimes {
  /** XA1301; the first two characters are the airline's code */
  flightNum: string
  /** code of the airport of departure */
  dpt: string
  /** code of the airport of arrival */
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
  /** the share of the full fare that is paid: 0.75 for 25% off, 1 for the full fare */
  discount: number
  cabinType: CabinType
  meal: Meal
  /** the cabin classes on sale: `[{ param2: '3' }]` for economy only; missing if the server doesn't say */
  seatItems?: { param2: CabinFilter }[]
}

export interface FlightCabin {
  cabin: string
  cabinType: CabinType
  discount: number
  parPrice: number
  settlePrice: number
  /** identifies the cabin in a booking request */
  cabinExt: string
  changeRule: string
  returnRule: string
  policyData?: { policyType: PolicyType }
}

export interface FlightCabins extends FlightTimes {
  meal: Meal
  planetype: string
  /** airport charge of one ticket */
  arf: number
  /** fuel charge of one ticket */
  tof: number
  /** identifies the flight in a booking request */
  ext: string
  flightNo: string
  oriDepTime: string
  oriArriTime: string
  flightCabins?: FlightCabin[]
}

/** A flight and cabin to which a booked ticket can be changed. */
export interface ChangeSegment extends FlightTimes {
  /** code of the airline */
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
  /** "8.5" for 15% off (8.5折), "1" for the full fare */
  seatDiscount: string
  meal: Meal
  planeType: string
  depCode: string
  arrCode: string
  /** name of the city of departure */
  depName: string
  /** name of the city of arrival */
  arrName: string
  depDate: string
  arrDate: string
  /** four digits: "0830" */
  depTime: string
  arrTime: string
  /** terminal of departure */
  orgJetquay: string
  /** terminal of arrival */
  dstJetquay: string
  stopNum: number
  changeRule: string
  returnRule: string
}

/** The flight and the cabin to which a ticket was changed. `flightId` identifies both. */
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
  /** "" until the ticket is issued */
  ticketNo: string
  parPrice: number
  settlePrice: number
  airportTax: number
  fuelTax: number
  /** state of the newest application to change the ticket, "" if there is none */
  changeState: RechState | ''
  /** the applications to change the ticket, newest first */
  ticketChanges: TicketChange[]
  /** the applications to refund the ticket, newest first */
  ticketRefunds: { orderRefundId: string; refundState: RechState }[]
}

/**
 * An application to change or refund tickets. A change has its tickets in `ticketChanges`, a refund in `ticketRefunds`.
 */
export interface Rech {
  rechNo: string
  orderNo: string
  /** only for a refund: whether the tickets had been changed to another flight */
  change: boolean
  rechDesc: string
  overProfDesc: string
  changePayPrice: number
  ticketChanges: {
    passengerId: string
    passengerName: string
    /** if missing, the passenger counts as an adult */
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

/** A step in the history of a ticket's changes and refunds. */
export interface RechStep {
  rechType: RechType
  rechState: RechStepState
  updateTime: string
  nodeExecutorId?: string
}

/** An accounting value of an order. For the project PJ01, `type` is "PROJECT" and `accountingCode` is "PJ01". */
export interface OrderAccounting extends AccountingViewRecord {
  type: string
  accountingCode: string
}

export interface FlightOrder {
  orderNo: string
  /** the ticket supplier's order number, which pages show instead of `orderNo` */
  liantuoOrderNo: string
  status: FlightOrderState
  createAt: string
  /** the user who booked */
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
  /** the applications to change or refund tickets of this order, newest first */
  orderRechs?: Rech[]
}

/** A flight order with all its lists: a list that the server has left out is `[]`. */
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

/** How many of the user's orders are in progress or confirmed. */
export interface OrderCounts {
  /** `processingCount` plus `completeCount` */
  count: number
  /** number of orders in progress */
  processingCount: number
  /** number of confirmed orders */
  completeCount: number
}

/** A frequent passenger, whom the user has saved for later bookings. Frequent passengers needn't be employees. */
export interface Traveller {
  name: string
  identityNo: string
  type: TravellerType
  identityType: IdentityType | ''
  phone: string
}

/** The amounts for changing or refunding one ticket. The server may send zero as the text "0". */
export interface RechFees {
  changeFee?: number | '0'
  /** the amount to pay for a change: the fee and the difference in fares */
  payAmount?: number | '0'
  /** the fee for a refund */
  returnFee?: number | '0'
  /** the amount that is paid back for a refund: the price of the ticket and its refunded insurance, less the fee */
  returnAmount?: number | '0'
}

/** A cabin on sale, with the insurance that is offered with it. */
export interface OfferedCabin extends Omit<FlightCabin, 'discount'> {
  /** 7.5折经济舱, or 经济舱 for the full fare */
  discount: string
  insurance: InsuranceChoice[]
}

export interface FlightToBook extends Omit<FlightCabins, 'flightCabins'> {
  flightCabins: OfferedCabin[]
  /** index of the chosen cabin in `flightCabins` */
  index: number
  startCity: string
  destCity: string
  /** the airline's name */
  carrier: string
  /** 1 if the flight lands on a later day, else 0 */
  days: number
}

export interface FareRules {
  changeRule: string
  returnRule: string
}

/** The request of `flyRechRule`, which returns a fare's fees for changes and refunds. */
export interface FareRuleQuery {
  /** the first two characters of the flight's number */
  airlineCode: string
  depCode: string
  arrCode: string
  /** the code of the cabin: "Y" */
  classCode: string
  depDate: string
  param1: PassengerType
  seatId?: string
}

export interface BookedSegment extends FareRules {
  /** 有餐食; missing without a meal */
  meal?: string
  seatClass: string
  seatClassName: string
  flightNo: string
  /** code of the airport of departure */
  depCode: string
  /** code of the airport of arrival */
  arrCode: string
  depDate: string
  arrDate: string
  /** "08:30" */
  depTime: string
  arrTime: string
  planeModel: string
  /** name of the airport of departure */
  orgJetquay: string
  /** name of the airport of arrival */
  dstJetquay: string
  stopNum: number
  /** "8.5" for 15% off (8.5折), "1" for the full fare */
  seatDiscount: string
  deptCity: string
  arriCity: string
  carrier: string
  dptTerminal: string
  arrTerminal: string
}

/** The insurance policy of one passenger for one product. */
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

/** The request that books a flight, without its `orderNo`: the page `order-confirm` adds this number. */
export interface FlightBooking {
  policyId: string
  linkMan: string
  linkPhone: string
  otherLinkMethod: string
  linkEmail: string
  pnrInfo: {
    /** a list with only the booked flight */
    segments: BookedSegment[]
    passengers: (PassengerRecord & { type: typeof TravellerType.adult })[]
    insurances: BookedInsurance[]
    // The prices and taxes are for one passenger.
    parPrice: number
    settlePrice: number
    fuelTax: number
    airportTax: number
  }
  accountingCode: string[]
  acntDeptId: string
  overProf: string
  overProfDesc: string
  /** identifies the booked flight: the value of `FlightCabins.ext` */
  ext: string
  /** identifies the booked cabin: the value of `FlightCabin.cabinExt` */
  cabinExt: string
}

/** A row in the price list of a booking. */
export interface BookingPrice {
  label: string
  /** how the amount is calculated: "￥800 X 2" */
  des: string
  /** the amount as a text: "￥1600" */
  count?: string
  money?: number
}

/** A flight booking for the page `order-confirm`, which shows the booking and submits `params`. */
export interface FlightDraft {
  flight: FlightToBook
  params: FlightBooking
  /** the price list; its first row has the number of passengers: 2 成人 */
  details: BookingPrice[]
  total: number
  /** the total as a text: "￥ 930" */
  moneytxt: string
  policyType: PolicyType | ''
  acntDeptName: string
  /** the rows of accounting information that have a value */
  accountArr: AccountingRowRecord[]
}
