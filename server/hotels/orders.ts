// Stored hotel orders, from their approval to the hotel's confirmation.
import { sum } from '#domain/amounts'
import { assign } from '#domain/assign'
import { ApplyType, decisionMinutes } from '#domain/codes/approvals'
import { HotelOrderState, type StayPayment } from '#domain/codes/hotels'
import { MessageKind, Subject } from '#domain/codes/messages'
import { StoredVerdict } from '#domain/codes/travellers'
import type { OrderAccounting } from '#domain/records/flight'
import type { GuaranteeRule, NightlyRate } from '#domain/records/hotel'
import { needsGuarantee } from '#domain/rules/hotels/guarantee'
import type { WorkflowAdapter } from '../approvals/workflow'
import { parseMoment } from '../clock'
import { ApiError } from '../responses'
import type { World } from '../world'
import { guaranteeRules } from './rules'
import { findHotel, planName, ratesOf, type Plan, type Room, type Stay, type StockHotel } from './stock'

export interface BookedStay extends Stay {
  no: string
  elongOrderId: string
  /** the user id of the booker */
  userId: string
  status: HotelOrderState
  createAt: string
  hotelId: string
  hotelName: string
  roomTypeName: string
  ratePlanName: string
  paymentType: StayPayment
  rooms: number
  nightlyRates: NightlyRate[]
  totalPrice: number
  latestArrivalTime: string
  /** the rate plan's guarantee rule; missing if this stay needs no guarantee */
  guaranteeRule?: GuaranteeRule
  hotelRuleInfo: string
  customers: { userId: string; name: string; overProf: StoredVerdict }[]
  contact: { name: string; mobile: string }
  overProfDesc: string
  /** the approver's reason for a rejection */
  attitudeDesc: string
  accounting: OrderAccounting[]
  acntDeptId: string
}

export interface Offer {
  hotel: StockHotel
  room: Room
  plan: Plan
}

/** The data of a new hotel order. `createHotelOrders(world).place(draft)` stores the order. */
export type StayDraft = Stay &
  Pick<
    BookedStay,
    | 'no'
    | 'userId'
    | 'rooms'
    | 'latestArrivalTime'
    | 'hotelRuleInfo'
    | 'customers'
    | 'contact'
    | 'overProfDesc'
    | 'accounting'
    | 'acntDeptId'
  > & { offer: Offer }

/** Returns a rate plan with its room and hotel, undefined if the hotel or the plan is unknown. */
export function findOffer(hotelId: string, ratePlanId: string): Offer | undefined {
  const hotel = findHotel(hotelId)
  const offers = hotel?.rooms.flatMap((room) => room.plans.map((plan) => ({ hotel, room, plan })))
  return offers?.find(({ plan }) => plan.ratePlanId === ratePlanId)
}

/** Returns the total price of a stay, for all nights and rooms. */
export const priceOf = ({ plan }: Offer, stay: Stay, rooms: number) =>
  sum(...Array.from({ length: rooms }, () => ratesOf(plan, stay).totalRate))

/** The options of `place`, for sample data. */
interface PlaceOptions {
  /** the time of the order, by default now */
  at?: string
  /** whether the order needs an approval; by default this depends on its amount and its guests */
  approval?: boolean
}

/** Creates the functions for hotel orders. */
export function createHotelOrders({ tables, clock, settings, flow, later, messages }: World) {
  const find = (no: string) => tables.hotelOrders.find((order) => order.no === no)

  function sendToHotel(order: BookedStay) {
    order.status = HotelOrderState.accepted
    // Hotels accept no order after its latest arrival time.
    const isLate = parseMoment(order.latestArrivalTime)! <= clock.now()
    later(() => {
      if (order.status !== HotelOrderState.accepted) return
      order.status = isLate ? HotelOrderState.failed : HotelOrderState.confirmed
      messages.post(order.userId, MessageKind.system, isLate ? '酒店预订失败' : '酒店已确认', {
        subType: Subject.hotel,
        bizNo: order.no,
      })
    })
  }

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.hotel,
    subType: Subject.hotel,
    label: '酒店订单',
    windowMinutes: decisionMinutes.hotel,
    row(no) {
      const order = find(no)
      return (
        order && {
          applyBy: order.userId,
          applyStatus: order.status,
          payAmount: order.totalPrice,
          createAt: order.createAt,
        }
      )
    },
    readers: (no) => find(no)!.customers.map(({ userId }) => userId),
    checkDecision(no, body) {
      if (body.number('checkAmount') !== find(no)!.totalPrice)
        throw new ApiError('订单金额已变动，请核对后重试')
    },
    onDecided(no, { passed, last, desc }) {
      const order = find(no)!
      if (!passed) assign(order, { status: HotelOrderState.rejected, attitudeDesc: desc })
      else if (last) sendToHotel(order)
    },
  }

  const needsApproval = ({ totalPrice, customers }: BookedStay) =>
    totalPrice >= settings.hotelApproveFrom ||
    customers.some(({ overProf }) => overProf === StoredVerdict.over)

  function place({ offer, ...draft }: StayDraft, options: PlaceOptions = {}): BookedStay {
    const { hotel, room, plan } = offer
    const { at = clock.time() } = options
    const { arrivalDate, latestArrivalTime: latestArrival, rooms } = draft
    const rule = guaranteeRules(arrivalDate).find(({ guranteeRuleId }) => guranteeRuleId === plan.rule)
    const order: BookedStay = {
      ...draft,
      elongOrderId: `EL${30_000_001 + tables.hotelOrders.length}`,
      status: HotelOrderState.open,
      createAt: at,
      hotelId: hotel.hotelId,
      hotelName: hotel.name,
      roomTypeName: room.name,
      ratePlanName: planName(plan),
      paymentType: plan.paymentType,
      nightlyRates: ratesOf(plan, draft).nightlyRates,
      totalPrice: priceOf(offer, draft, draft.rooms),
      guaranteeRule: needsGuarantee(rule, { arrivalDate, latestArrival, rooms }) ? rule : undefined,
      attitudeDesc: '',
    }
    const { approval = needsApproval(order) } = options
    tables.hotelOrders.push(order)
    flow.start(order.no, { at, route: approval ? undefined : [] })
    if (!approval) sendToHotel(order)
    return order
  }

  function cancel(order: BookedStay, at?: string) {
    order.status = HotelOrderState.cancelled
    flow.cancel(order.no, at)
  }

  return {
    /** the `WorkflowAdapter` of hotel orders, which booking.ts registers */
    adapter,
    find,
    /**
     * Stores a new order. If the order needs an approval, its state is `open`, and the approval starts. Otherwise its
     * state is `accepted`, and the simulated hotel confirms it later.
     */
    place,
    /**
     * Cancels an order and ends its approval. Check first that the order is the user's own, and that it can be cancelled
     * (`canCancelHotel`). `at` is the time of the cancellation, for sample data.
     */
    cancel,
  }
}
