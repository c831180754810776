// What goes out when tickets are changed or given back: for whom, for which flight and at which fee.
import { RechType } from '@/shared/codes/flights'
import type { SentWith } from '@/shared/operations'
import { actionOf } from './rech-choice'
import type { FeeQuery, Fees } from './rech-fees'

/** The form itself adds its number, and who bears the costs. */
type ChangeForm = Omit<SentWith<'flyOrderChange'>, 'orderChangeId' | 'acntDeptId' | 'accountingCode'>
type RefundForm = Omit<SentWith<'flyOrderRefund'>, 'orderRefundId'>

/** `asked` has its new flight by now, and the reason that was typed. */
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
        depTime: dptTime.replace(':', ''),
        arrDate,
        arrTime: arrTime.replace(':', ''),
        seatClass: cabin,
      },
    ],
    changeReason: reason,
  }
}

export function refundForm({ order, chosen }: FeeQuery, fees: Fees): RefundForm {
  const flight = order.flightInfos[0]
  return {
    orderNo: order.orderNo,
    actionType: actionOf(chosen),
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
