import { usePhone } from '@/phone'
import type { HotelSearch } from '@/between-pages/hotels'
import { useShared } from '@/shared'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/**
 * Returns functions for the hotel pages. The phone stores the current search, with its city, days and keyword, under
 * `hotelList`.
 */
export function useHotelSearch() {
  const phone = usePhone()
  const { utils } = useShared()
  const { pickStay } = useDatePickers()
  const keywords = phone.channel('hotelKey')

  async function updateSearch(part: Partial<HotelSearch>): Promise<boolean> {
    const search = await utils.read('hotelList')
    return !!search && utils.write('hotelList', { ...search, ...part })
  }

  function storeStay({ start, end }: Stay): void {
    void utils.write('hotel-beginDate', start)
    void utils.write('hotel-endDate', end)
  }

  return {
    /**
     * Changes fields of the current search. Resolves to false if no search is stored yet, or if the change can't be
     * stored.
     */
    updateSearch,
    /** Stores the days with which the search form opens the next time. */
    storeStay,

    /**
     * Changes the keyword in the current search, in the search form and in the hotel list. Then closes this page,
     * unless the change couldn't be stored.
     */
    async commitKeyword(queryText: string): Promise<void> {
      keywords.post(queryText)
      if (await updateSearch({ queryText })) utils.pop()
    },

    /**
     * Lets the user pick other days with `pickStay` of `useDatePickers`, and passes them to `storeStay`. To change the
     * current search too, call `updateSearch`.
     */
    async changeStay(current: Stay, maxNights?: number): Promise<Stay | undefined> {
      const stay = await pickStay(current, maxNights)
      if (stay) storeStay(stay)
      return stay
    },
  }
}
