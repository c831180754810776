import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { HotelSearch } from '@/shared/records/hotel'
import type { Stay } from './stay'
import { useDatePickers } from './use-date-pickers'

/**
 * Returns functions for the hotel pages. These pages share one search, with its city, days and keyword. The search form
 * stores this search as `hotelList`, and keeps the days for its next visit separately.
 * - `updateSearch(part)` changes fields of the shared search. It resolves to false if no search is stored yet, or if
 *   the change can't be stored.
 * - `commitKeyword(text)` is for pages on which the user enters or picks a keyword. It sends the keyword to the search
 *   form and the hotel list, and changes it in the shared search. Then it closes this page, unless the change couldn't
 *   be stored.
 * - `changeStay(current, maxNights)` lets the user pick other days, and resolves to them. It resolves to undefined if
 *   the user cancels, or after a toast if they pick a past day or more than `maxNights` nights (90 by default). It
 *   stores the days for the next visit to the search form, but doesn't change the shared search: call `updateSearch`
 *   for that.
 * - `storeStay(stay)` only stores days for the next visit to the search form.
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
