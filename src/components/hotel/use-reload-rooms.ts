import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import type { PricedHotel } from '@/shared/records/hotel'
import { offeredHotel } from './offers'

/**
 * Returns a function that loads a hotel again, and blocks the page meanwhile. Pass it the hotel: its field `asked` has
 * the earlier request, which is sent again, so the dates stay the same. The function resolves to the hotel with its
 * current rooms and prices; to `false` if the server refuses or has no such hotel for these dates any more; and to
 * `undefined` if the outcome is unknown.
 */
export function useReloadRooms() {
  const { api } = useShared()
  const busy = useBusy()

  return async ({ asked }: Pick<PricedHotel, 'asked'>): Promise<PricedHotel | false | undefined> => {
    const response = await busy(api.request('hotelDetail', asked))
    const hotel = response.data?.[0]
    if (hotel) return { ...offeredHotel(hotel), asked }
    return outcomeOf(response) === 'unknown' ? undefined : false
  }
}
