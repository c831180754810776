import { usePhone } from '@/phone'
import type { Messages } from '@/phone/types'
import type { PagePath } from '@/shared/tables'

/**
 * Hears what a picker answers on its channel, but only while that picker is the page that was opened last from
 * here: several open forms listen on the same channels, and an answer is for the one that asked. Where pickers share
 * a channel, the form names the message of its own.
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
