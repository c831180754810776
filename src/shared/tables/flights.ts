// What crosses between pages when flights are searched, booked, changed and given back.
import type { Role } from '../codes/approvals'
import type { RechType, TravellerType } from '../codes/flights'
import type { InsuranceType } from '../codes/insurance'
import type { Leg, OpinionOn, OrderSent, RechForm, RulesOf } from '../codes/pages'
import type { DataOf, SentWith } from '../operations'
import type {
  ChangeSearch,
  ChosenSegment,
  CityPick,
  FareRuleQuery,
  FareRules,
  FlightDraft,
  FlightOrder,
  FlightSearch,
  FlightToBook,
  OfferedCabin,
  RechPointer,
  TappedFlight,
  Traveller,
} from '../records/flight'
import type { ParamValue } from './page-params'

/** Records under their storage key. */
export interface FlightStorage {
  /** "" after the way to a newer version */
  flyParams: FlightSearch | ''
  /** what the search form starts with */
  'flight-beginPort': CityPick
  'flight-endPort': CityPick
  'flight-beginDate': string

  /** the flight tapped in a list, then the one that is booked or changed to */
  flightseats: TappedFlight | FlightToBook | ChosenSegment
  /** the cabin chosen on it */
  seatitem: OfferedCabin | ChosenSegment
  /** the same for a way back */
  backflight: TappedFlight | FlightToBook
  backseatitem: OfferedCabin
  /** the rules that are read next */
  refundRule: FareRules
  /** the product whose terms are read next */
  insuranceType: InsuranceType
  /** the booking that is to be confirmed */
  params: FlightDraft
  ruleparams: FareRuleQuery

  /** the approver's whole opinion on an order */
  flyDes: string
  /** the order whose tickets are changed or given back; its flight has its times as "08:30" */
  flyOrderDetail: FlightOrder
  flyChangeDetail: RechPointer
  /** where a change looks for flights, and what it asks the server */
  flyChangeParams: ChangeSearch
  changeFlyParams: SentWith<'flyChangeFlight'>
  /** all flights and cabins that a ticket may be changed to */
  flightChange: DataOf<'flyChangeFlight'>
}

/** Messages by their channel. */
export interface FlightChannels {
  /** the city or airport picked for a search */
  flycity: CityPick
  /** the server's reference to the cabin that a ticket is changed to; the lists of flights close */
  flyChangeNoti: string
  /** a list of flights shows this day now */
  flightDate: string
  /** an order for a flight or a room was refused, or one is sold out: what the pages beneath show is old */
  offersChanged: 'old'
  persontype: { type: TravellerType; label: string }
  /** frequent passengers picked as hotel guests; nobody listens */
  hotelperson: Traveller[]
}

/** What each page is opened with. */
export interface FlightPages {
  'components/order/fly-order': Record<never, never>
  'components/order/fly-guide': Record<never, never>
  /** `type`: "s" departure, "e" arrival */
  'components/order/fly-city': { type: 's' | 'e' }
  'components/order/fly-result': { type?: Leg; airportCode?: ParamValue; index?: ParamValue }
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
  /** `from` msg shows the application `no`, 0 one passenger of an order */
  'components/order/fly-change-detail': {
    from: '0' | 'msg'
    type: RechType
    no?: ParamValue
    role?: typeof Role.reads
  }

  /** `from` hotel picks guests */
  'components/order/passenger': { from?: 'hotel' }
  'components/order/add-passenger': Record<never, never>
  'components/order/passenger-type': Record<never, never>

  'components/order/fly-refund': Record<never, never>
  'components/order/fly-search': Record<never, never>
  'components/order/order-voucher': Record<never, never>
}
