import { usePhone } from '@/phone'
import type { Messages } from '@/phone/types'
import type { PagePath } from '@/between-pages'

/**
 * Receives the results that `picker`, the page of a picker or an editor, sends on `channel`, such as the city that the
 * user has picked: `usePageResult('hotelcity', 'components/hotel/hotel-city', (city) => …)`. Call it once, when this
 * page is set up. If `picker` isn't the page that this page has opened last, the result is for another open page, and
 * `onResult` doesn't run.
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
