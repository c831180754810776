import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * For a sheet or dialog: returns `shown`, whether it is open, and `changeState`, which the widget exposes so that its
 * page can open and close it. `prop` returns the attribute with which the page can do that too, or the initial state.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
