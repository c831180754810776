// Storage keys, channels and page parameters for searching, booking, changing and refunding flights.
import type { Role } from '#domain/codes/approvals'
import type { RechType, TravellerType } from '#domain/codes/flights'
import type { InsuranceType } from '#domain/codes/insurance'
import type { DataOf, RequestOf } from '#domain/operations'
import type {
  ChangeSegment,
  FareRuleQuery,
  FareRules,
  FlightDraft,
  FlightOrder,
  FlightTimes,
  FlightToBook,
  Meal,
  OfferedCabin,
  Traveller,
} from '#domain/records/flight'
import type { Leg, OpinionOn, OrderSent, RechForm, RulesOf } from './codes'
import type { ParamValue } from './page-params'

export interface FlightStorage {
  /** the search with which the list of flights opens, "" for none */
  flyParams: FlightSearch | ''
  // The next three keys have the user's last departure, destination and date. The search form shows them when it opens
  // again.
  'flight-beginPort': CityPick
  'flight-endPort': CityPick
  'flight-beginDate': string

  /** the flight that the user has chosen for a booking or for the change of a ticket */
  flightseats: TappedFlight | FlightToBook | ChosenSegment
  /** the cabin that the user has chosen for a booking or for the change of a ticket */
  seatitem: OfferedCabin | ChosenSegment
  /** the return flight that the user has chosen */
  backflight: TappedFlight | FlightToBook
  /** the cabin that the user has chosen for the return flight */
  backseatitem: OfferedCabin
  /** the fare rules that the page `change-instruction` shows */
  refundRule: FareRules
  /** the insurance product whose terms the page `accident` shows */
  insuranceType: InsuranceType
  /** the booking that the page `order-confirm` shows and submits */
  params: FlightDraft
  /** the request for the rules of the booked fare; no page reads this key */
  ruleparams: FareRuleQuery

  /** the approver's opinion on a flight order, which the page `check-des` shows in full */
  flyDes: string
  /** the order whose tickets the user changes or refunds */
  flyOrderDetail: FlightOrder
  /** the change or refund that the page `fly-change-detail` shows */
  flyChangeDetail: RechPointer
  /** the route and date of the booked flight, with which the page `fly-changeFlight` opens */
  flyChangeParams: ChangeSearch
  /** the request that loads the flights to which a ticket can be changed */
  changeFlyParams: RequestOf<'flyChangeFlight'>
  /** the response with all flights and cabins to which a ticket can be changed */
  flightChange: DataOf<'flyChangeFlight'>
}

export interface FlightChannels {
  /** the city or airport picked for a search */
  flycity: CityPick
  /** The user has chosen a flight and a cabin for the change of a ticket. No page uses the text of the message. */
  flyChangeNoti: string
  /** The day that a list of flights shows. The list sends it to the search form whenever the day changes. */
  flightDate: string
  /** Seats, rooms or prices may have changed: the open pages that offer flights or rooms reload. */
  offersChanged: 'old'
  /** the type that was picked for a new frequent passenger */
  persontype: { type: TravellerType; label: string }
  /** the frequent passengers who were picked as hotel guests; no page listens to this channel */
  hotelperson: Traveller[]
}

export interface FlightPages {
  'components/order/fly-order': Record<never, never>
  'components/order/fly-guide': Record<never, never>
  /** `type` is "s" to pick the place of departure, "e" to pick the destination */
  'components/order/fly-city': { type: 's' | 'e' }
  'components/order/fly-result': { type?: Leg; airportCode?: ParamValue; index?: ParamValue }
  // `stopNum` is the flight's number of stops. Pages only pass it on, and show the `stopsNum` of the stored flight.
  'components/order/fly-detail': { type?: Leg; stopNum: ParamValue }
  'components/order/fly-order-apply': { index?: ParamValue; type?: Leg; stopNum: ParamValue }
  'components/order/order-confirm': { index?: ParamValue; type?: Leg; stopNum: ParamValue }
  'components/order/done': { type: OrderSent; page_type?: 'fromfly' | 'fromhotel'; no?: ParamValue }

  'components/order/order-detail': { no?: ParamValue; from?: 'msg' }
  'components/order/fly-approval': { no: ParamValue; role: Role; index?: ParamValue; taskId?: ParamValue }
  'components/order/change-approval': {
    no: ParamValue
    index?: ParamValue
    taskId?: ParamValue
    from?: 'msg'
  }
  'components/order/change-instruction': { index?: RulesOf }
  'components/order/view-instruction': { index?: RulesOf }
  'components/order/check-des': { from: OpinionOn }

  'components/order/fly-change': { no: ParamValue; type: RechForm }
  'components/order/fly-changeFlight': { type: Leg; airportCode?: ParamValue }
  'components/order/fly-changeCabin': { type: Leg; stopNum: ParamValue }
  'components/order/fly-change-detail': {
    /** "0" shows the ticket stored under `flyChangeDetail`, "msg" shows all tickets of the change with number `no` */
    from: '0' | 'msg'
    type: RechType
    no?: ParamValue
    role?: typeof Role.reads
  }

  /** if `from` is "hotel", the user picks hotel guests instead of flight passengers */
  'components/order/passenger': { from?: 'hotel' }
  'components/order/add-passenger': Record<never, never>
  'components/order/passenger-type': Record<never, never>

  'components/order/fly-refund': Record<never, never>
  'components/order/fly-search': Record<never, never>
  'components/order/order-voucher': Record<never, never>
}

/** The city or airport that the user has picked for a flight search. */
export interface CityPick {
  /** the city's code, also if an airport was picked */
  cityCode: string
  /** name of the city, or short name of the airport */
  city: string
  /** "s" for the place of departure, "e" for the destination */
  type: string
  airportCode?: string
  /** the name that the search form shows instead of `city`: 虹桥机场. For "" and （所有机场） it shows `city`. */
  airportStyle?: string
}

export interface FlightQuery {
  /** code of the city of departure, or of one of its airports */
  orgAirportCode: string
  /** code of the city of arrival, or of one of its airports */
  dstAirportCode: string
  date: string
  // The fields below are unused: the list of flights has its own filters.
  airlineCode?: string
  depTime?: string
  direct?: string
  param1?: string
  depTimes?: string[]
  airlineCodes?: string[]
}

export interface FlightSearch {
  params: FlightQuery
  /** unused: the short names of the main airports of both cities */
  port?: { startAirPort: string; dstAirPort: string }
  /** the place of departure as the search form shows it: a city or an airport */
  start?: string
  /** the destination as the search form shows it: a city or an airport */
  dst?: string
  type?: string
}

/** The search for flights to which a ticket can be changed, with the route and date of the booked flight. */
export interface ChangeSearch extends FlightQuery {
  orderNo: string
  /** name of the city of departure */
  start: string
  /** name of the city of arrival */
  dst: string
  startAirPort?: string
  dstAirPort?: string
}

/** The flight that the user tapped in a list. The next page shows its cabins. */
export interface TappedFlight extends FlightTimes {
  meal?: Meal
  /** the airline's name */
  carrier: string
  /** the aircraft: 320(窄体客机) */
  flyMode: string
  /** name of the city of departure */
  s: string
  /** name of the city of arrival */
  e: string
}

/** The flight and cabin that a booked ticket is changed to. */
export interface ChosenSegment extends ChangeSegment {
  /** 8.5折经济舱, or 经济舱 for the full fare */
  discount: string
  /** 1 if the flight lands on a later day, else 0 */
  days: number
}

/** The ticket whose change or refund the page `fly-change-detail` shows. */
export interface RechPointer {
  /** index of the passenger in the order */
  index?: number
  type?: RechType
  /** number of the application for the change or refund */
  no: string
  /** the passenger's id */
  pid: string
  /** the number of the passenger's identity document */
  idcard: string
  /** 北京-上海 */
  trip: string
  orderNo: string
  from?: '0'
}
