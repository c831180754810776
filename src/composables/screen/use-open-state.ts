import { onUnmounted, watch } from 'vue'
import { isOn, type Booleanish } from '@/phone'
import { useLocalCopy } from './use-local-copy'

/**
 * Returns the open state of a sheet or dialog. By default the widget is closed at first: pass `() => true` if it is
 * open at first.
 *
 * If the page can also open and close the widget with a prop, pass a getter for this prop: `useOpenState(() => show)`.
 * When the user closes the widget, the page's value stays true. The page has to set it to false before it can open the
 * widget with this prop again.
 */
export function useOpenState(prop: () => Booleanish | undefined = () => false) {
  const shown = useLocalCopy(() => isOn(prop()))
  /** Opens or closes the widget. */
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return {
    /** whether the widget is open. Set it to false to close the widget. */
    shown,
    /** Pass this function to `defineExpose`, so that the page can open and close the widget. */
    changeState,
  }
}

/**
 * For a dialog that asks the user something. Call `answer` before the dialog closes, and `waitForAnswer` after you have
 * opened it. `isOpen` returns whether the dialog is open.
 */
export function useAnswer<Answer>(isOpen: () => unknown) {
  let given: Answer | undefined
  let settle = () => {}
  watch(isOpen, (isOpenNow) => isOpenNow || settle(), { flush: 'sync' })
  onUnmounted(() => settle())
  return {
    answer: (value: Answer) => void (given = value),
    /** Resolves when the dialog closes: to the answer, or to undefined if the user has cancelled or left the page. */
    waitForAnswer(): Promise<Answer | undefined> {
      given = undefined
      return new Promise((resolve) => (settle = () => resolve(given)))
    },
  }
}
