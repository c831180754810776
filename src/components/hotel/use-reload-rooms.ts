import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import type { PricedHotel } from '@/shared/records/hotel'
import { offeredHotel } from './offers'

/**
 * Returns a function that reloads a hotel with its rooms, for the same dates. The result is `false` if the server
 * returns no hotel for them any more, and `undefined` if the request has failed.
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
