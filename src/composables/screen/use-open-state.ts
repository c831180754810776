import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * Returns the open state of a sheet or dialog: the ref `shown`, and the function `changeState`. The widget exposes
 * `changeState`, so that the page can call it to open and close the sheet.
 *
 * If the page can also do so with an attribute, `prop` returns this attribute. Without an attribute, `prop` returns the
 * initial state, which is closed by default.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
