import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * Returns the open state of a sheet or dialog: the ref `shown`, and the function `changeState`, which the widget
 * exposes so that the page can open and close it. `prop` returns the attribute by which the page can do the same, or
 * the initial state. By default the sheet is closed at first.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
