import { watch } from 'vue'
import { usePhone } from '@/phone'

/** While something lies open over the page, Back closes it and leaves the page alone. */
export function useCloseOnBack(shown: () => unknown, close: () => void): void {
  const phone = usePhone()
  let uncover: (() => void) | undefined
  watch(
    () => Boolean(shown()),
    (isShown) => {
      uncover?.()
      uncover = isShown ? phone.closeOnBack(close) : undefined
    },
    { immediate: true },
  )
}
