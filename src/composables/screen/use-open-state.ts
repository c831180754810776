import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * Returns the open state of a sheet or dialog: the ref `shown`, and `changeState({ show })`, which opens or closes it.
 * The widget exposes `changeState` to the page.
 *
 * If the widget also has a prop for this, `prop` returns it, and `shown` follows its changes. Otherwise leave `prop`
 * out, or pass `() => true` for a sheet that is open at first.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
