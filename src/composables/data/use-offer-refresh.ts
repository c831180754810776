import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'

/**
 * Calls `reload` when the seats, rooms and prices on a page may be out of date: when another page has reported a
 * refused order or a sold-out flight or room, and when a new day has begun. If the page is hidden at that time,
 * `reload` runs when the page appears again. It doesn't run when the page opens: the page loads its data itself.
 *
 * Returns a function that makes the other pages with `useOfferRefresh` reload. Call it when the server has refused an
 * order from this page, or when a flight or room is sold out.
 */
export function useOfferRefresh(reload: () => unknown): () => void {
  const phone = usePhone()
  const { utils } = useShared()
  const changes = phone.channel('offersChanged')
  let day = utils.getCurrentDate()
  let isStale = false
  let isVisible = false

  function reloadIfStale(): void {
    const today = utils.getCurrentDate()
    if (!isVisible || !(isStale || day !== today)) return
    day = today
    isStale = false
    void reload()
  }
  changes.listen(() => {
    isStale = true
    reloadIfStale()
  })
  watch(useToday(), reloadIfStale)
  phone.onAppear(() => {
    isVisible = true
    reloadIfStale()
  })
  phone.onDisappear(() => (isVisible = false))
  return () => changes.post('old')
}
