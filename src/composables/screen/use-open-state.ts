// Whether a sheet or dialog is open. Its page opens and closes it with the message `changeState`.
import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/** `given` is the attribute with which a page can open it too. */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
