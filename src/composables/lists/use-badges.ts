import { usePhone } from '@/phone'
import { applications } from '@/composables/sending/applications'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import type { OrderCounts } from '@/shared/records/flight'
import { noOrders, orderKinds } from '@/shared/tables/order-kinds'

type Counted = Promise<(number | undefined)[] | undefined>

async function ofOrders(asked: Promise<ResponseRecord<OrderCounts>>): Counted {
  const counts = await dataOrEmpty(asked, noOrders)
  return counts && (counts.count ? [counts.processingCount, counts.completeCount] : [0, 0])
}

const { flight, hotel, insurance } = orderKinds

/** What the tabs with a badge hold, from the second tab on; nothing where nobody could tell. By the badges' channel. */
const counted = {
  loancount: async (api) => [await applications.loan.count(api)],
  reimcount: async (api) => [await applications.claim.count(api)],
  travelcount: async (api) => [await applications.trip.count(api)],
  [flight.counts.badge]: (api) => ofOrders(api.request(flight.counts.operation)),
  [hotel.counts.badge]: (api) => ofOrders(api.request(hotel.counts.operation)),
  [insurance.counts.badge]: (api) => ofOrders(api.request(insurance.counts.operation)),
} satisfies Record<string, (api: Api) => Counted>

/** Channels on which a host hears the counts of its badges. */
export type BadgeChannel = keyof typeof counted

/** Counts anew what the badges on a channel show, and tells them. */
export function useBadges(channel: BadgeChannel) {
  const badges = usePhone().channel(channel)
  const { api } = useShared()
  return async (): Promise<void> => {
    const asked = performance.now()
    const counts = (await counted[channel](api)) ?? []
    for (const [place, count] of counts.entries())
      if (count !== undefined) badges.post({ result: { index: String(place + 1), count, asked } })
  }
}
