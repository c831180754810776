import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import type { PricedHotel } from '@/shared/records/hotel'
import { offeredHotel } from './offers'

/**
 * Returns a function that loads the current rooms and prices of a hotel, and blocks the page meanwhile:
 * `await reloadRooms(hotel)`. It sends the request `hotel.asked` again, and resolves to
 * - the hotel with its current rooms and prices;
 * - false if the server refuses the request (a toast says why), or if the response has no hotel (without a toast);
 * - undefined if the outcome is unknown: keep the earlier rooms and prices.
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
