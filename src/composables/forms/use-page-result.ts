import { usePhone } from '@/phone'
import type { Messages } from '@/phone/types'
import type { PagePath } from '@/shared/tables'

/**
 * Calls `onResult` with the result that a picker or editor page sends back on its channel. Several open forms may
 * listen on the same channel: messages are ignored unless `picker` is the page that this page opened last.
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
