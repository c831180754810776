import { watch } from 'vue'
import { usePhone } from '@/phone'

/** For a sheet or dialog: while `isOpen` returns true, the Back button calls `close` instead of closing the page. */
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
