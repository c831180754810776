import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import type { PricedHotel } from '@/shared/records/hotel'
import { offeredHotel } from './offers'

/**
 * Asks for a hotel's rooms once more, for the same days. False when the server has none for them any more, nothing when
 * nobody can tell.
 */
export function useReloadRooms() {
  const { api } = useShared()
  const busy = useBusy()

  return async ({ asked }: Pick<PricedHotel, 'asked'>): Promise<PricedHotel | false | undefined> => {
    const answer = await busy(api.request('hotelDetail', asked))
    const hotel = answer.data?.[0]
    if (hotel) return { ...offeredHotel(hotel), asked }
    return outcomeOf(answer) === 'unknown' ? undefined : false
  }
}
