// Converts stored flight orders, changes and refunds to the records in responses.
import { sum } from '#domain/amounts'
import type { FlightOrder, FlightPassenger, Rech, TicketChange } from '#domain/records/flight'
import { orderOf, policiesOf, policiesPrice, summaryOf } from '../insurance/policies'
import type { Tables } from '../tables'
import type { World } from '../world'
import { ticketsPrice, type BookedFlight, type BookedPassenger } from './orders'
import { applicationsOf, type RechTicket, type StoredRech } from './rechs'

/** Returns the policies of an order and their total price, refunded ones included. Undefined without a policy. */
export function insuranceInfo(tables: Tables, orderNo: string): FlightOrder['insuranceInfo'] {
  const policies = policiesOf(tables, orderNo)
  if (!policies.length) return undefined
  return {
    totalPrice: policiesPrice(tables, orderNo),
    insuranceDetails: policies.map((policy) => summaryOf(tables, policy)),
  }
}

/**
 * Turns one change of a passenger's ticket into an item of their change history. The `rech` must
 * be of kind `change`: a refund has neither `newFare` nor `target`, and the `!` only silences the
 * compiler, so `newSettlePrice` would become NaN. The settlement price is the new fare less 10, as
 * in the timetable's cabins: a fare of 600 gives 590.
 */
function ticketChange(passenger: BookedPassenger, rech: StoredRech, ticket: RechTicket): TicketChange {
  // A stored ticket holds only fares and fees, so the taxes are those of the original booking.
  const { airportTax, fuelTax } = passenger
  return {
    orderChangeId: rech.rechNo,
    changeState: rech.state,
    newParPrice: ticket.newFare!,
    newSettlePrice: ticket.newFare! - 10,
    airportTax,
    fuelTax,
    rechs: [{ rechState: rech.state }],
    flightInfo: rech.target!,
  }
}

function toFlightPassenger(tables: Tables, passenger: BookedPassenger): FlightPassenger {
  // The newest change comes first, so `changes[0]` below gives the passenger's state even if that
  // change was rejected. A passenger without changes gets an empty string.
  const changes = applicationsOf(tables, 'change', passenger.passengerId)
  return {
    ...passenger,
    changeState: changes[0]?.rech.state ?? '',
    ticketChanges: changes.map(({ rech, ticket }) => ticketChange(passenger, rech, ticket)),
    ticketRefunds: applicationsOf(tables, 'refund', passenger.passengerId).map(({ rech }) => ({
      orderRefundId: rech.rechNo,
      refundState: rech.state,
    })),
  }
}

/** Converts a stored change or refund for responses, with the fees and amounts of its tickets. */
export function rechResponse(tables: Tables, rech: StoredRech): Rech {
  const order = orderOf(tables, rech)
  const tickets = rech.tickets.map((ticket) => {
    // Each ticket must belong to a passenger of the order; without a match, the destructuring
    // below throws.
    const passenger = order.passengers.find(({ passengerId }) => passengerId === ticket.passengerId)!
    const { passengerId, name: passengerName, type, ticketNo, airportTax, fuelTax } = passenger
    // `type` stays outside `common` because only the rows of a change carry it. `parPrice` is the
    // fare before this request, so a second change shows the fare of the first one, not that of
    // the booking.
    return {
      ticket,
      type,
      common: { passengerId, passengerName, ticketNo, parPrice: ticket.oldFare, airportTax, fuelTax },
    }
  })
  // The kind decides which of the two lists is filled. A ticket's `amount` is money to pay in a
  // change but money paid back in a refund, so only changes are added up: tickets of 160 and 60
  // give 220, a refund gives 0.
  const isChange = rech.kind === 'change'
  return {
    rechNo: rech.rechNo,
    orderNo: rech.orderNo,
    change: rech.changedBefore,
    rechDesc: rech.rechDesc,
    overProfDesc: rech.overProfDesc,
    changePayPrice: isChange ? sum(...rech.tickets.map(({ amount }) => amount)) : 0,
    ticketChanges: isChange
      ? tickets.map(({ ticket, type, common }) => ({
          ...common,
          type,
          changeState: rech.state,
          newParPrice: ticket.newFare!,
          changeFee: ticket.fee,
          changePayPrice: ticket.amount,
          flightInfo: rech.target!,
        }))
      : [],
    ticketRefunds: isChange
      ? []
      : tickets.map(({ ticket, common }) => ({
          ...common,
          refundState: rech.state,
          refundFee: ticket.fee,
          refundPrice: ticket.amount,
        })),
  }
}

/** Converts a stored flight order for responses, with its policies, changes and refunds. */
export function flightOrderResponse({ tables, org }: World, order: BookedFlight): FlightOrder {
  // Passengers and segment are taken out because the response carries them in converted form;
  // every other stored field passes through as it is. `flightInfos` keeps the flight first booked,
  // while changed flights appear only in the changes.
  const { passengers, segment, ...rest } = order
  return {
    ...rest,
    acntDeptName: org.deptName(order.acntDeptId),
    totalPrice: ticketsPrice(order),
    insuranceInfo: insuranceInfo(tables, order.orderNo),
    flightInfos: segment ? [segment] : [],
    passengerInfos: passengers.map((passenger) => toFlightPassenger(tables, passenger)),
    orderRechs: tables.rechs
      .filter(({ orderNo }) => orderNo === order.orderNo)
      .reverse()
      .map((rech) => rechResponse(tables, rech)),
  }
}
