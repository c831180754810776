import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HotelSearch } from '@/shared/records/hotel'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/**
 * Returns functions for the hotel pages. These pages share one search, which is stored as `hotelList`.
 * - `updateSearch(part)` changes fields of the shared search. It resolves to false if no search is stored yet, or if
 *   the change can't be stored.
 * - `commitKeyword(text)` sends a new keyword to the pages below, and changes it in the shared search. Then it closes
 *   this page, unless the change couldn't be stored.
 * - `storeStay(stay)` stores the days with which the search form opens next time. It doesn't change the shared search.
 * - `changeStay(current, maxNights)` lets the user pick other days, stores them like `storeStay`, and resolves to them.
 *   It resolves to undefined if the user cancels, or after a toast if they pick a past day or more than `maxNights`
 *   nights (90 by default). To change the days of the shared search too, call `updateSearch`.
 */
export function useHotelSearch() {
  const phone = usePhone()
  const { utils } = useShared()
  const { pickStay } = useDatePickers()
  const keywords = phone.channel('hotelKey')

  /** Changes fields of the shared search. Resolves to false if no search is stored, or if it can't be written. */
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
     * Sends a keyword, typed or picked from a list, to the pages below, and stores it in the shared search. Then closes
     * this page, unless the keyword couldn't be stored.
     */
    async commitKeyword(queryText: string): Promise<void> {
      keywords.post(queryText)
      if (await updateSearch({ queryText })) utils.pop()
    },

    /**
     * Lets the user pick other days in the calendar, stores them for the next visit to the search form, and resolves to
     * them. Resolves to undefined if the user cancels, or picks a past day or more than `maxNights` nights.
     */
    async changeStay(current: Stay, maxNights?: number): Promise<Stay | undefined> {
      const stay = await pickStay(current, maxNights)
      if (stay) storeStay(stay)
      return stay
    },
  }
}
