import { computed } from 'vue'
import { clockTime, useFlightTicket } from '@/composables/data/use-flight-ticket'
import { usePageData } from '@/composables/data/use-page-data'
import { sum } from '@/rules/amounts'
import { usePageParams, useShared } from '@/shared'
import { routeText } from '@/shared/business/routes'
import { FlightOrderState } from '@/shared/codes/flights'
import type { FlightOrder, WholeFlightOrder } from '@/shared/records/flight'
import { flightStates } from '@/shared/states/flights'
import { namesOf, overStandardText } from '@/shared/states/verdicts'
import { amountText, yuan } from '@/shared/utils/amounts'
import { insuranceLines, ticketLines } from '@/widgets/prices/price-lines'

/** Returns the order with `[]` for lists that the server left out, and the times of the first flight as 08:30. */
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

/**
 * Loads the flight order whose number is in the page's parameters, and returns what the order's detail page and its
 * approval page share. `childLabel` is the name of child tickets in the price list.
 */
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
  /** the total; `""` without the ticket price, or the approver would see the price of the insurance alone */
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
    /** the passengers over the travel standard, and why */
    over: computed(() => overStandardText(passengers.value, order.value?.overProfDesc ?? '')),
    /** the kinds of insurance that were bought */
    products: computed(() => insurance.value.products),
    /** text of the confirmation dialog for the approver */
    decisionSummary: computed(() => {
      const { startcity, destcity } = ticket.value
      return `${namesOf(passengers.value)} ${routeText(startcity, destcity)} ${yuan(amount.value)}`
    }),
    /** props of `order-frame` */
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
