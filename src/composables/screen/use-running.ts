import { ref } from 'vue'
import { ignoreWhileRunning } from './ignore-while-running'

/** Makes a button grey while its action runs, and ignores further taps meanwhile. */
export function useRunning() {
  const isRunning = ref(false)
  return {
    /** for the prop `waiting` of the button */
    isRunning,
    run: ignoreWhileRunning(async (action: () => unknown) => {
      isRunning.value = true
      try {
        await action()
      } finally {
        isRunning.value = false
      }
    }),
  }
}
