import { usePhone } from '@/phone'
import type { OrderCounts } from '#domain/records/flight'
import type { ResponseRecord } from '#domain/records/response'
import { noOrders, orderKinds } from '@/between-pages/order-kinds'
import { useRequestWithRetry } from '@/composables/data/use-request-with-retry'
import { applications } from '@/composables/sending/applications'
import type { Api } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'

type Counts = Promise<(number | undefined)[] | undefined>

async function orderCounts(response: Promise<ResponseRecord<OrderCounts>>): Counts {
  const counts = await dataOrEmpty(response, noOrders)
  return counts && (counts.count ? [counts.processingCount, counts.completeCount] : [0, 0])
}

const { flight, hotel, insurance } = orderKinds

/**
 * For each channel, a function that loads the counts for the badges of a tab host, beginning with the second tab: the
 * first one has no badge. A count that can't be loaded is undefined.
 */
const loadCounts = {
  loancount: async (request) => [await applications.loan.count(request)],
  reimcount: async (request) => [await applications.claim.count(request)],
  travelcount: async (request) => [await applications.trip.count(request)],
  [flight.counts.badge]: (request) => orderCounts(request(flight.counts.operation)),
  [hotel.counts.badge]: (request) => orderCounts(request(hotel.counts.operation)),
  [insurance.counts.badge]: (request) => orderCounts(request(insurance.counts.operation)),
} satisfies Record<string, (request: Api['request']) => Counts>

/** A channel on which a tab host receives the numbers of applications or orders for its badges. */
export type BadgeChannel = keyof typeof loadCounts

/**
 * Returns a function that updates the badges on the tabs of a tab host. It loads the numbers of applications or orders,
 * and posts them on `channel`, where the host receives them. A badge whose number can't be loaded stays as it is.
 *
 * Pages needn't call the function: `useStatusTabs` calls it when a tab host appears, and `useCancellation` calls it
 * after each withdrawal, cancellation or refund.
 */
export function useBadges(channel: BadgeChannel) {
  const badges = usePhone().channel(channel)
  const request = useRequestWithRetry()
  return async (): Promise<void> => {
    const requestedAt = performance.now()
    const counts = (await loadCounts[channel](request)) ?? []
    for (const [index, count] of counts.entries())
      if (count !== undefined) badges.post({ result: { index: String(index + 1), count, requestedAt } })
  }
}
