import { computed, ref } from 'vue'

/**
 * Makes a button grey while its action runs. The button only looks disabled: a second tap runs the action again. To
 * ignore the second tap, wrap the action in `ignoreWhileRunning`.
 */
export function useRunning() {
  const count = ref(0)
  return {
    /** for the prop `waiting` of the button */
    isRunning: computed(() => count.value > 0),
    async run(action: () => unknown): Promise<void> {
      count.value++
      try {
        await action()
      } finally {
        count.value--
      }
    },
  }
}
