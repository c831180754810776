import { usePhone } from '@/phone'
import type { Messages } from '@/phone/types'
import type { PagePath } from '@/between-pages'
import type { PickedPeople } from '@/between-pages/people'

/** The results of a picker: those of the people pickers, which share a channel, depend on the picker. */
type Result<Channel extends keyof Messages, Picker> = Picker extends keyof PickedPeople
  ? Channel extends 'addperson'
    ? PickedPeople[Picker]
    : Messages[Channel]
  : Messages[Channel]

/**
 * Receives the results that `picker`, the page of a picker or an editor, sends on `channel`, such as the city that the
 * user has picked: `usePageResult('hotelcity', 'components/hotel/hotel-city', (city) => …)`. Call it once, when this
 * page is set up. If `picker` isn't the page that this page has opened last, the result is for another open page, and
 * `onResult` doesn't run.
 */
export function usePageResult<Channel extends keyof Messages, Picker extends PagePath>(
  channel: Channel,
  picker: Picker,
  onResult: (result: Result<Channel, Picker>) => void,
): void {
  const phone = usePhone()
  phone.channel(channel).listen(({ data }) => {
    if (phone.lastOpened() === picker) onResult(data as Result<Channel, Picker>)
  })
}
