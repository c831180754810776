import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HotelSearch } from '@/shared/records/hotel'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/**
 * Returns functions for the hotel pages. These pages share one search, which is stored as `hotelList`.
 * - `updateSearch(part)` changes fields of the shared search. It resolves to false if no search is stored yet, or if
 *   the change can't be stored.
 * - `commitKeyword(text)` changes the keyword of the shared search, sends it to the pages below, and closes this page.
 * - `storeStay(stay)` stores the days with which the search form opens next time. It doesn't change the shared search.
 * - `changeStay(current, maxNights)` lets the user pick other days, stores them like `storeStay`, and resolves to them.
 *   It resolves to undefined if the user cancels, or after a toast if the days aren't possible. To change the days of
 *   the shared search too, call `updateSearch`.
 */
export function useHotelSearch() {
  const phone = usePhone()
  const { utils } = useShared()
  const { pickStay } = useDatePickers()
  const keywords = phone.channel('hotelKey')

  /** Changes some fields of the shared search. Returns false if no search is stored, or if it can't be written. */
  async function updateSearch(part: Partial<HotelSearch>): Promise<boolean> {
    const search = await utils.read('hotelList')
    return !!search && utils.write('hotelList', { ...search, ...part })
  }

  /** Stores the days of a stay for the next visit to the search form. */
  function storeStay({ start, end }: Stay): void {
    void utils.write('hotel-beginDate', start)
    void utils.write('hotel-endDate', end)
  }

  return {
    updateSearch,
    storeStay,

    /**
     * Stores a keyword, typed or picked from a list, and sends it to the pages below in the page stack. Then closes
     * this page, unless the keyword couldn't be stored.
     */
    async commitKeyword(queryText: string): Promise<void> {
      keywords.post(queryText)
      if (await updateSearch({ queryText })) utils.pop()
    },

    /**
     * Lets the user pick other days in the calendar, and stores them for the next visit to the search form. Returns
     * undefined if the user cancels, or picks a past day or more than `maxNights` nights.
     */
    async changeStay(current: Stay, maxNights?: number): Promise<Stay | undefined> {
      const stay = await pickStay(current, maxNights)
      if (stay) storeStay(stay)
      return stay
    },
  }
}
