import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'

/**
 * Seats, rooms and their prices are those of a moment. A page that shows them asks for them again once it is seen after
 * something on its road was refused or sold out, and on another day. Answers how it tells the pages beneath.
 */
export function useOfferRefresh(reload: () => unknown): () => void {
  const phone = usePhone()
  const { utils } = useShared()
  const changes = phone.channel('offersChanged')
  let day = utils.getCurrentDate()
  let isStale = false
  let isSeen = false

  function look(): void {
    const today = utils.getCurrentDate()
    if (!isSeen || !(isStale || day !== today)) return
    day = today
    isStale = false
    void reload()
  }
  changes.listen(() => {
    isStale = true
    look()
  })
  watch(useToday(), look)
  phone.onAppear(() => {
    isSeen = true
    look()
  })
  phone.onDisappear(() => (isSeen = false))
  return () => changes.post('old')
}
