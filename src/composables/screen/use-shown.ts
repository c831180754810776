// Whether a sheet or dialog is open. Its page opens and closes it with the message `changeState`.
import { isOn, type Flag } from '@/phone'
import { useOwn } from './use-own'

/** `given` is the attribute with which a page can open it too. */
export function useShown(given: () => Flag | undefined = () => false) {
  const shown = useOwn(() => isOn(given()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
