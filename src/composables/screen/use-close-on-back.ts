import { watch } from 'vue'
import { usePhone } from '@/phone'

/**
 * Makes the Back button close a sheet or dialog instead of the page: while `isOpen` returns true, the button calls
 * `close`. `isOpen` has to be a reactive getter, such as `() => shown.value`.
 */
export function useCloseOnBack(isOpen: () => unknown, close: () => void): void {
  const phone = usePhone()
  let stop: (() => void) | undefined
  watch(
    () => Boolean(isOpen()),
    (isOpenNow) => {
      stop?.()
      stop = isOpenNow ? phone.closeOnBack(close) : undefined
    },
    { immediate: true },
  )
}
