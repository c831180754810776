// The requests that apply for a change or a refund of tickets (`rech` in the API).
import { RechType } from '#domain/codes/flights'
import type { RequestOf } from '#domain/operations'
import { refundActionOf } from './rech-choice'
import type { FeeQuery, Fees } from './rech-fees'

type ChangeForm = Omit<RequestOf<'flyOrderChange'>, 'orderChangeId' | 'acntDeptId' | 'accountingCode'>
type RefundForm = Omit<RequestOf<'flyOrderRefund'>, 'orderRefundId'>

/** Returns a time as four digits: "0905" for "09:05" and "9:05". */
const fourDigits = (time: string): string => time.replace(':', '').padStart(4, '0')

/**
 * Returns the request `flyOrderChange` for the chosen tickets, without amounts for tickets that `fees` lacks. Throws an
 * error if the query has no `target`.
 *
 * The caller adds the application's number, the accounting information and, if the new flight exceeds the travel
 * standard, the reason (`overProfDesc`).
 */
export function changeForm({ order, chosen, target, reason = '' }: FeeQuery, fees: Fees): ChangeForm {
  const { flightNum, deptDate, dptTime, arrDate, arrTime, cabin, ext } = target!
  return {
    orderNo: order.orderNo,
    ext,
    changeType: RechType.change,
    passengers: chosen.map(({ name: passengerName, ticketNo }): ChangeForm['passengers'][number] => ({
      passengerName,
      ticketNo,
      changePayPrice: fees[ticketNo]?.amount,
      changeFee: fees[ticketNo]?.fee,
    })),
    flights: [
      {
        flightNo: flightNum,
        depDate: deptDate,
        depTime: fourDigits(dptTime),
        arrDate,
        arrTime: fourDigits(arrTime),
        seatClass: cabin,
      },
    ],
    changeReason: reason,
  }
}

/**
 * Returns the request `flyOrderRefund` for the chosen tickets, without amounts for tickets that `fees` lacks. The
 * caller adds the application's number.
 */
export function refundForm({ order, chosen }: FeeQuery, fees: Fees): RefundForm {
  const flight = order.flightInfos[0]
  return {
    orderNo: order.orderNo,
    actionType: refundActionOf(chosen),
    refundTicketList: chosen.map(
      ({ name: passengerName, ticketNo }): RefundForm['refundTicketList'][number] => ({
        passengerName,
        ticketNo,
        segment: flight ? `${flight.depCode}-${flight.arrCode}` : '',
        refundReason: '',
        refundPrice: fees[ticketNo]?.amount,
        refundFee: fees[ticketNo]?.fee,
      }),
    ),
  }
}
