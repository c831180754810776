import { useBusy } from '@/composables/use-busy'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { PricedHotel } from '@/shared/records/hotel'
import { offeredHotel } from './offers'

/**
 * Asks for a hotel's rooms once more, for the same days. False when the server has none for them any more, nothing when
 * nobody can tell.
 */
export function useRoomsNow() {
  const { api } = useShared()
  const busy = useBusy()

  return async ({ asked }: Pick<PricedHotel, 'asked'>): Promise<PricedHotel | false | undefined> => {
    const { retCode, data } = await busy(api.ask('hotelDetail', asked))
    if (retCode === answered.no) return false
    return data?.[0] && { ...offeredHotel(data[0]), asked }
  }
}
