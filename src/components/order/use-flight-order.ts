import { computed } from 'vue'
import { amountText, sum, yuan } from '#domain/amounts'
import { FlightOrderState } from '#domain/codes/flights'
import type { FlightOrder, WholeFlightOrder } from '#domain/records/flight'
import { flightStates } from '#domain/states/flights'
import { namesOf, overStandardText } from '#domain/states/verdicts'
import { clockTime, useFlightTicket } from '@/composables/data/use-flight-ticket'
import { usePageData } from '@/composables/data/use-page-data'
import { usePageParams } from '@/shared'
import { routeText } from '@/shared/business/routes'
import { insuranceLines, ticketLines } from '@/widgets/prices/price-lines'

/**
 * Returns a flight order as pages use it: with `[]` for each list that the server left out, and with the times of the
 * first flight as 08:30 instead of 0830.
 */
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

interface FlightOrderOptions {
  /** the label of child tickets in the price list, such as 儿童票 */
  childLabel: string
}

/** Loads the flight order whose number is in the page's parameters, for its detail page and its approval page. */
export function useFlightOrder({ childLabel }: FlightOrderOptions) {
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
  /**
   * the total with insurance. "" if the price of the tickets is missing: the price of the insurance alone would mislead
   * the approver.
   */
  const amount = computed(() => {
    const { totalPrice } = order.value ?? {}
    return (
      amountText(totalPrice) && sum(totalPrice, ...policies.value.map((policy) => policy.settlementPrice))
    )
  })

  return {
    record,
    order,
    /** the first flight of the order */
    flight,
    /** the props of `flight-two-header` and `flight-three-header` */
    ticket,
    /** `[]` until the order has loaded */
    passengers,
    /** who exceeds the travel standard, and the booker's reason: 张三超标原因为会议. "" if nobody does. */
    over: computed(() => overStandardText(passengers.value, order.value?.overProfDesc ?? '')),
    /** the types of insurance that were bought, such as `{ label: '航空意外险', type: '1' }` */
    products: computed(() => insurance.value.products),
    /** the text of the dialog in which the approver confirms the decision: 张三 北京-上海 ￥930 */
    decisionSummary: computed(() => {
      const { startcity, destcity } = ticket.value
      return `${namesOf(passengers.value)} ${routeText(startcity, destcity)} ${yuan(amount.value)}`
    }),
    /** the props of `order-frame` */
    frame: computed(() => {
      const { status, checkDesc } = order.value ?? {}
      return {
        kind: 'flight' as const,
        no,
        record,
        state: status && { ...flightStates[status], sign: flightStates[status]?.sign.page },
        amount: amount.value,
        lines: [...ticketLines(passengers.value, childLabel), ...insurance.value.lines],
        opinion: status === FlightOrderState.rejected ? checkDesc : '',
      }
    }),
  }
}
