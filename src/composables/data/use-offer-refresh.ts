import { watch } from 'vue'
import { usePhone } from '@/phone'
import { useToday } from '@/composables/screen/use-today'
import { useShared } from '@/shared'

/**
 * Calls `reload` when the seats, rooms and prices on a page are out of date: after another page has reported a refused
 * order or a sold-out flight or room, and when a new day has begun. If the page is hidden then, `reload` runs when the
 * page appears again. It doesn't run when the page opens: the page loads its data itself.
 *
 * Returns the function with which this page reports a refused order or a sell-out. It makes all other pages reload, but
 * not this one.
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
