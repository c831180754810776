import type { PricedHotel } from '@/between-pages/hotels'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { isSuccess, outcomeOf } from '@/shared/outcomes'
import { offeredHotel } from './offers'

/**
 * Returns a function that loads the current rooms and prices of a hotel, and blocks the page meanwhile:
 * `await reloadRooms(hotel)`. It sends the request `hotel.asked` again, and resolves to
 * - the hotel with its current rooms and prices. It has no rooms if the hotel isn't on sale any more;
 * - false if the server refuses the request: a toast has said why;
 * - undefined if the outcome is unknown: keep the earlier rooms and prices.
 */
export function useReloadRooms() {
  const { api } = useShared()
  const busy = useBusy()

  return async (hotel: Omit<PricedHotel, 'rooms'>): Promise<PricedHotel | false | undefined> => {
    const response = await busy(api.request('hotelDetail', hotel.asked))
    if (response.data?.[0]) return { ...offeredHotel(response.data[0]), asked: hotel.asked }
    if (isSuccess(response)) return { ...hotel, rooms: [] }
    return outcomeOf(response) === 'refused' ? false : undefined
  }
}
