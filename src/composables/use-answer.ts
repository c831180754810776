import { usePhone } from '@/phone'

/**
 * Hears what a picker answers on its channel, but only while that picker is the page that was opened last from
 * here: several open forms listen on the same channels, and an answer is for the one that asked.
 */
export function useAnswer<Message>(channel: string, picker: string, hear: (message: Message) => void): void {
  const phone = usePhone()
  phone.channel(channel).listen<Message>(({ data }) => {
    if (phone.opened() === picker) hear(data)
  })
}
