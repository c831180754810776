// Whether a sheet or dialog is open. Its page opens and closes it with the message `changeState`.
import { ref } from 'vue'

export function useShown(atFirst = false) {
  const shown = ref(atFirst)
  const changeState = ({ show }: { show: boolean }) => {
    shown.value = show
  }
  return { shown, changeState }
}
