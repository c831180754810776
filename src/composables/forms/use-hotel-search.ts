import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HotelSearch } from '@/shared/records/hotel'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/**
 * Returns functions for the hotel pages. The phone stores the current search, with its city, days and keyword, under
 * `hotelList`. It also stores the days with which the search form opens the next time.
 * - `updateSearch(part)` changes fields of the current search. It resolves to false if no search is stored yet, or if
 *   the change can't be stored.
 * - `commitKeyword(text)` is for pages on which the user enters or picks a keyword. It changes the keyword in the
 *   current search, in the search form and in the hotel list. Then it closes this page, unless the change couldn't be
 *   stored.
 * - `changeStay(current, maxNights)` lets the user pick other days, and resolves to them. It resolves to undefined if
 *   the user cancels, or after a toast if they pick a past day or more than `maxNights` nights (90 by default). The
 *   search form opens with these days the next time. To change the current search too, call `updateSearch`.
 * - `storeStay(stay)` stores the days with which the search form opens the next time.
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
    updateSearch,
    storeStay,

    async commitKeyword(queryText: string): Promise<void> {
      keywords.post(queryText)
      if (await updateSearch({ queryText })) utils.pop()
    },

    async changeStay(current: Stay, maxNights?: number): Promise<Stay | undefined> {
      const stay = await pickStay(current, maxNights)
      if (stay) storeStay(stay)
      return stay
    },
  }
}
