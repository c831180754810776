import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HotelSearch } from '@/shared/records/hotel'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/** The search that the pages of the hotel road share. Each of them changes its own part and leaves the others alone. */
export function useHotelSearch() {
  const phone = usePhone()
  const { utils } = useShared()
  const { pickStay } = useDatePickers()
  const keywords = phone.channel('hotelKey')

  /** False when there is no search, or it can't be kept. */
  async function change(part: Partial<HotelSearch>): Promise<boolean> {
    const search = await utils.read('hotelList')
    return !!search && utils.write('hotelList', { ...search, ...part })
  }

  /** For the next visit. */
  function keepStay({ start, end }: Stay): void {
    void utils.write('hotel-beginDate', start)
    void utils.write('hotel-endDate', end)
  }

  return {
    change,
    keepStay,

    /** A typed keyword, a zone and a brand go the same way back to the page that asked. */
    async commitKeyword(queryText: string): Promise<void> {
      keywords.post(queryText)
      if (await change({ queryText })) utils.pop()
    },

    /** Asks for other days and keeps them for the next visit. Undefined when nothing has changed. */
    async changeStay(shown: Stay, nights?: number): Promise<Stay | undefined> {
      const stay = await pickStay(shown, nights)
      if (stay) keepStay(stay)
      return stay
    },
  }
}
