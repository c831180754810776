import { usePhone } from '@/phone'
import type { Messages } from '@/phone/types'
import type { PagePath } from '@/shared/tables'

/**
 * Receives the result of a picker or an editor, such as the city that the user has picked:
 * `usePageResult('hotelcity', 'components/hotel/hotel-city', (city) => …)`. Call it once, when this page is set up.
 *
 * `picker` is the path of the picker or editor, and `channel` is the channel on which it sends its result. `onResult`
 * runs each time a result arrives, but only if `picker` is the page that this page has opened last. Otherwise the
 * result is for another open page.
 *
 * If pickers with different results share a channel, name the type of this picker's result:
 * `usePageResult<'addperson', ColleagueRecord[]>(…)`.
 */
export function usePageResult<Name extends keyof Messages, Message extends Messages[Name] = Messages[Name]>(
  channel: Name,
  picker: PagePath,
  onResult: (message: Message) => void,
): void {
  const phone = usePhone()
  phone.channel(channel).listen(({ data }) => {
    if (phone.lastOpened() === picker) onResult(data as Message)
  })
}
