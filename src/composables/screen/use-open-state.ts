import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * Returns the open state of a sheet or dialog:
 * - `shown` is a ref that is true while the widget is open.
 * - `changeState({ show })` opens or closes the widget. The widget has to expose this function to the page.
 *
 * By default the widget is closed at first. Pass `() => true` if it is open at first. If the page can also open and
 * close the widget with a prop, pass a getter for this prop: `useOpenState(() => show)`.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
