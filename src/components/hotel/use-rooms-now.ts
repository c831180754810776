import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { isOneOf } from '@/shared/codes/code'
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
    if (data?.[0]) return { ...offeredHotel(data[0]), asked }
    return isOneOf(retCode, answered.yes, answered.no) ? false : undefined
  }
}
