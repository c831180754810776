// API operations for searching, booking, changing and refunding flights. `rech` in a name means a change or a refund.
import type { CabinType, RechType, RefundAction } from '../codes/flights'
import type { OrderTab } from '../codes/orders'
import type {
  Airport,
  ChangeSegment,
  FareRuleQuery,
  Flight,
  FlightBooking,
  FlightCabins,
  FlightOrder,
  FlightOrderRow,
  OrderCounts,
  Rech,
  RechFees,
  RechStep,
  Traveller,
} from '../records/flight'
import type { InsurancePolicySummary } from '../records/insurance'
import type { Paged } from '../records/response'
import { operation } from './operation'

/** The current flight of a ticket that is to be changed or refunded, with the price that was paid. */
interface TicketFlight {
  parPrice: number
  settlePrice: number
  arf: number
  tof: number
  deptAirportCode: string
  arriAirportCode: string
  deptCity: string
  arriCity: string
  deptDate: string
  deptTime: string
  flightNum: string
  cabin: string
  cabinType: string
  discount: string
}

interface TargetFlight {
  flightNum: string
  dpt: string
  arr: string
  dptDate: string
  deptTime: string
  barePrice: number
  cabin: string
  arf: number
  tof: number
}

export const flights = {
  flyCityQueryByGroup: operation<undefined, Record<string, Airport[]>>(
    '/kvt-flight/flight/code/queryAllByCityGroup',
  ),
  flyCitySearch: operation<{ cityName: string }, { cityName: string; cityCode: string }[]>(
    '/kvt-flight/flight/code/search',
  ),
  flyAirPortGet: operation<{ cityCode: string }, Record<string, Airport[]>>(
    '/kvt-flight/flight/code/getbycity',
  ),
  /** returns the names of an airport and its city. In the request, `cityCode` is the airport's code: PVG */
  flyCodeGet: operation<
    { cityCode: string },
    Pick<Airport, 'cityCode' | 'cityName' | 'airportShortName' | 'airportName'>
  >('/kvt-flight/flight/code/get'),

  flightsInfoQuery: operation<
    { dptCity: string; arrCity: string; date: string; cabinType: CabinType | '' },
    { flightItems: Flight[] }
  >('/kvt-flight/flight/policy/flightSearch'),
  flyLowestPrices: operation<
    { deptCode: string; arrCode: string; startDate: string; endDate: string },
    { depDate: string; ticketPrice: number }[]
  >('/kvt-flight/flight/price/lowest_prices', { show: 'check' }),
  flightCabinSearch: operation<{ dpt: string; arr: string; date: string; flightNum: string }, FlightCabins>(
    '/kvt-flight/flight/policy/flightCabinSearch',
  ),

  flyQueryPerson: operation<{ userId: string }, Traveller[]>('/kvt-flight/flight/order/queryPassenger'),
  flyAddPerson: operation<Traveller>('/kvt-flight/flight/order/addPassenger'),

  flyCreateOrderCheck: operation<FlightBooking & { orderNo: string }>(
    '/kvt-flight/flight/order/checkBeforeCreateOrder',
  ),
  flyOrderCreate: operation<FlightBooking & { orderNo: string }, string>(
    '/kvt-flight/flight/order/createOrder',
  ),
  flyOrderGet: operation<{ orderNo: string }, FlightOrder>('/kvt-flight/flight/order/get'),
  flyOrderCancel: operation<{ orderNo: string; canclePNR: 1 }>('/kvt-flight/flight/order/cancel'),
  flyOrderQuery: operation<{ page: number; limit: number; state: OrderTab | '' }, Paged<FlightOrderRow>>(
    '/kvt-flight/flight/order/query',
  ),
  flyQueryCount: operation<undefined, OrderCounts>('/kvt-flight/flight/order/querycount'),

  flyChangeFlight: operation<
    { orderNo: string; date: string },
    { passengers?: { tgqReasons?: { changeFlightSegmentList?: ChangeSegment[] }[] }[] }
  >('/kvt-flight/flight/policy/getChangeFlight'),
  flyRechCount: operation<
    {
      orderId: string
      operType: RechType
      /** the ticket numbers, joined by commas */
      ticketNum: string
      /** the text that the user has entered as the reason for a change */
      code?: string
      flightInfo: Partial<TicketFlight>
      newFlightInfo: Partial<TargetFlight>
    },
    { data: RechFees }
  >('/kvt-flight/flight/rech/count'),
  flyOrderChange: operation<{
    orderNo: string
    /** the server's key of the new flight and cabin, from `ChangeSegment.ext` */
    ext: string
    changeType: typeof RechType.change
    passengers: { passengerName: string; ticketNo: string; changePayPrice?: number; changeFee?: number }[]
    /** contains only the new flight, whose times have four digits: "0830" */
    flights: {
      flightNo: string
      depDate: string
      depTime: string
      arrDate: string
      arrTime: string
      seatClass: string
    }[]
    changeReason: string
    /** number of the application for the change */
    orderChangeId: string
    accountingCode: string[]
    acntDeptId: string
    overProfDesc?: string
  }>('/kvt-flight/flight/rech/change'),
  flyOrderRefund: operation<{
    orderNo: string
    actionType: RefundAction
    refundTicketList: {
      passengerName: string
      ticketNo: string
      /** the airports of departure and arrival: PEK-SHA */
      segment: string
      refundReason: string
      refundPrice?: number
      refundFee?: number
    }[]
    /** number of the application for the refund */
    orderRefundId: string
  }>('/kvt-flight/flight/rech/refund'),
  flyRechDetail: operation<{ rechNo: string }, Rech>('/kvt-flight/flight/rech/rechdetail'),
  getRechHis: operation<{ passengerId: string }, RechStep[]>('/kvt-flight/flight/rech/getReChHis'),
  flyInsDetail: operation<{ ticketNo: string }, Omit<InsurancePolicySummary, 'certCode'>[]>(
    '/kvt-flight/flight/rech/queryinsdetails',
  ),

  // The API also has the operations below. No page calls them.
  flyAvailableFlights: operation<undefined>('/kvt-flight/flight/policy/available_flights', { show: 'check' }),
  flyCityQuery: operation<undefined>('/kvt-flight/flight/code/query'),
  flyGoBackOrder: operation<undefined>('/kvt-flight/flight/order/createGoBackOrder'),
  flyOrderApproval: operation<undefined>('/kvt-flight/flight/order/approve'),
  flyOrderPay: operation<undefined>('/kvt-flight/flight/order/pay'),
  flyOrderStatus: operation<undefined>('/kvt-flight/flight/order/getOrderStatus'),
  flyPlaneGet: operation<{ planeCode: string }, { planeShort: string; planeType: string }>(
    '/kvt-flight/flight/plane/get',
  ),
  flyRechChange: operation<undefined>('/kvt-flight/flight/rech/change'),
  flyRechRule: operation<
    FareRuleQuery,
    {
      changePercentBefore: number
      changePercentAfter: number
      changeTimePoint: string
      refundPercentBefore: number
      refundPercentAfter: number
      refundTimePoint: string
    }
  >('/kvt-flight/flight/rech/rule'),
  flyRefundRule: operation<undefined>('/kvt-flight/flight/rech/rule'),
}
