import { computed } from 'vue'
import { clockTime, useFlightTicket } from '@/composables/data/use-flight-ticket'
import { usePageData } from '@/composables/data/use-page-data'
import { sum } from '@/rules/amounts'
import { usePageParams, useShared } from '@/shared'
import { routeText } from '@/shared/business/routes'
import { FlightOrderState } from '@/shared/codes/flights'
import type { FlightOrder, WholeFlightOrder } from '@/shared/records/flight'
import { flightStates } from '@/shared/states/flights'
import { namesOf, overStandard } from '@/shared/states/verdicts'
import { amountText, yuan } from '@/shared/utils/amounts'
import { insuranceLines, ticketLines } from '@/widgets/prices/price-lines'

/** Completes what the server has told; the times of the first flight get their colon. */
export function wholeOrder(order: FlightOrder): WholeFlightOrder {
  const { flightInfos = [], passengerInfos = [], accounting = [], orderRechs = [] } = order
  const [first, ...others] = flightInfos
  const times = first && { depTime: clockTime(first.depTime), arrTime: clockTime(first.arrTime) }
  return {
    ...order,
    flightInfos: first ? [{ ...first, ...times }, ...others] : [],
    passengerInfos,
    accounting,
    orderRechs,
  }
}

/** A flight order, as the pages of whoever made it and of whoever approves it have it in common. */
export function useFlightOrder({ childLabel }: { childLabel: string }) {
  const { business } = useShared()
  const { no } = usePageParams('components/order/order-detail', 'components/order/fly-approval')

  const record = usePageData(async ({ requestData }) => {
    const order = await requestData('flyOrderGet', { orderNo: no })
    return order && wholeOrder(order)
  })
  const order = computed(() => record.data)
  const flight = computed(() => order.value?.flightInfos[0])

  const policies = computed(() => order.value?.insuranceInfo?.insuranceDetails ?? [])
  const insurance = computed(() => insuranceLines(policies.value))
  const passengers = computed(() => order.value?.passengerInfos ?? [])

  const ticket = useFlightTicket(() => flight.value)
  /** Nobody decides on the insurance alone where the price of the tickets isn't told. */
  const amount = computed(() => {
    const { totalPrice } = order.value ?? {}
    return (
      amountText(totalPrice) && sum(totalPrice, ...policies.value.map((policy) => policy.settlementPrice))
    )
  })

  return {
    record,
    order,
    flight,
    ticket,
    passengers,
    /** who is over the travel standard, and why */
    over: computed(() => overStandard(passengers.value, order.value?.overProfDesc ?? '')),
    /** the kinds of insurance that were bought */
    products: computed(() => insurance.value.products),
    /** what an approver decides, and for whom */
    about: computed(() => {
      const { startcity, destcity } = ticket.value
      return `${namesOf(passengers.value)} ${routeText(startcity, destcity)} ${yuan(amount.value)}`
    }),
    /** what the frame shows of it */
    frame: computed(() => {
      const { status, checkDesc } = order.value ?? {}
      return {
        kind: 'flight' as const,
        no,
        record,
        state: status && { ...business.getFlyStatus(status), sign: flightStates[status]?.sign.page },
        amount: amount.value,
        lines: [...ticketLines(passengers.value, childLabel), ...insurance.value.lines],
        opinion: status === FlightOrderState.rejected ? checkDesc : '',
      }
    }),
  }
}
